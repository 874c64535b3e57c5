namespace KITRA.Common;

using AssetBundles;
using KITRA.Common.Loading;
using KITRA.Modal;
using VemraUtil;
using VemraUtil.Movie;
using VemraUtil.Pf;

public sealed partial class FullScreenViewMediaController
{
    /// <summary>Seconds after which the movie is shown even if it has not reported that the jump is done.</summary>
    const float SeekTimeOut = 5;

    /// <summary>So many downloads may fail before the player may also go on without the movie.</summary>
    const int PatientTries = 2;

    IOperation? opening;
    bool hasGivenUp;
    int failedDownloads;

    IEnumerator OpenMovie(
        string path,
        string thumbnail,
        bool bSkipModalByTap,
        bool bDestroyByTap,
        bool bStreaming,
        string cookie,
        string? subtitles,
        string filePath
    )
    {
        if (displayUGUI.Exists())
            displayUGUI.Player = null;
        if (imagePicture is { Node: { Parent: { } over } view })
            FitToFar(view, (int)view.Size.X, (int)view.Size.Y, (int)over.Size.X, (int)over.Size.Y);
        goPauseRoot.Active = false;
        subtitlesUGUI.Node.Active = false;
        Sound.Manager.PauseBGM(MusicFade);
        bBgmPause = true;
        LoadingManager.SetProgressMax(1);
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressText(Text("LOADING_TEXT_MOVIE_PREPARE"));
        LoadingManager.SetSimpleLoading(true, false, true, true);
        if (thumbnail != "")
        {
            FadeIn();
            var isShown = false;
            GeneralImageManager.Load(
                thumbnail,
                texture =>
                {
                    imagePicture.Texture = texture;
                    isShown = true;
                },
                GeneralImageManager.LoadType.LoadOrDownload,
                "",
                false,
                null
            );
            yield return Wait.Until(() => isShown);
        }
        if (path == "")
        {
            LoadingManager.SetSimpleLoading(false);
            yield return TellFailure();
            yield break;
        }
        moviePlayer.Init(null);
        moviePlayer.OnMetadataReady = FitDisplay;
        SetSubtitle(subtitles);
        failedDownloads = 0;
        for (var retry = true; retry; )
            yield return PrepareMovie(
                bStreaming,
                path,
                cookie,
                (again, skip) =>
                {
                    retry = again;
                    hasGivenUp = skip;
                },
                filePath
            );
        LoadingManager.AddProgressCount();
        LoadingManager.SetSimpleLoading(false);
        if (hasGivenUp)
        {
            moviePlayer.Dispose();
            bFinished = true;
            IsPlayFailed = true;
            yield break;
        }
        if (thumbnail == "")
            FadeIn();
        if (moviePlayer.Status != MoviePlayer.MovieStatus.FinishPrepare)
        {
            moviePlayer.Dispose();
            yield return TellFailure();
            yield break;
        }
        // A tap in its first second is meant for what it has just covered.
        var firstTap = Clock.UnscaledTime + 1;
        if (eventTrigger.Exists())
            eventTrigger.onClick = _ =>
            {
                if (Clock.UnscaledTime >= firstTap)
                    OnTap(bSkipModalByTap, bDestroyByTap);
            };
        SetButtonListener(buttonPlay, Resume);
        buttonPlay.Node.Active = true;
        sliderProgress.Node.Active = true;
        if (seekBar.Exists())
        {
            seekBar.SetPlayer(moviePlayer.MediaPlayer);
            seekBar.StartTime = startSec;
            seekBar.EndTime = endSec;
            seekBar.Node.Active = !bDestroyByTap && bSkipModalByTap && bOpenModalSkip;
        }
        if (!goRunningUI.Exists())
            goRunningUI = Instantiate(runningUiPrefab, runningUiPrefab.Parent);
        SetActive(goRunningUI, false);
        moviePlayer.OnStalled = () => SetActive(goRunningUI, true);
        moviePlayer.OnUnstalled = () => SetActive(goRunningUI, false);
        moviePlayer.OnFinished = moviePlayer.Stop;
        yield return moviePlayer.Play(imagePicture, null, false);
        if (startSec > 0)
        {
            var isThere = false;
            moviePlayer.OnFinisedSeeking = () => isThere = true;
            moviePlayer.MediaPlayer?.Seek(startSec);
            for (float waited = 0; !isThere && waited < SeekTimeOut; waited += Clock.UnscaledDelta)
                yield return null;
        }
        if (displayUGUI.Exists())
            displayUGUI.Player = moviePlayer.MediaPlayer;
        displayUGUI.Node.Active = true;
        FitDisplay();
    }

    /// <summary>As large as the screen allows.</summary>
    void FitDisplay()
    {
        var width = moviePlayer.Width;
        var height = moviePlayer.Height;
        if (width < 1 || height < 1 || !displayUGUI.Exists())
            return;
        var view = displayUGUI.Node;
        view.Size = new(width, height);
        if (view.Parent is not { } parent)
            return;
        FitToNearest(view, width, height, (int)parent.Size.X, (int)parent.Size.Y);
        // The screen is a little wider than 16:9, and the ground would show through part of a pixel as a dark line.
        view.Size = new(MathF.Ceiling(width * view.Scale.X) / view.Scale.X, height);
    }

    /// <summary>Shows the lines of a subtitle file.</summary>
    public void SetSubtitle(string? path)
    {
        if (path == null || moviePlayer.MediaPlayer is not { } player)
            return;
        subtitlesUGUI.Node.Active = true;
        if (subtitlesUGUI.Exists())
            subtitlesUGUI.Player = player;
        player.LoadSubtitles(path);
    }

    /// <summary>Shows the lines that the movie itself brings in the player's language.</summary>
    public void ShowOwnSubtitles()
    {
        if (moviePlayer.MediaPlayer is not { } player)
            return;
        var language = Language.Of(Data.SaveData.Language).Track;
        subtitlesUGUI.Node.Active = true;
        subtitlesUGUI.Player = player;
        player.SelectTrack(player.TextTracks.FirstOrDefault(track => track.Language == language));
    }

    /// <summary>Says over the movie's first seconds what it is.</summary>
    public void ShowTitle(string title, string about)
    {
        textTitle.Value = title;
        textAbout.Value = about;
        titleRoot.Active = true;
    }

    IEnumerator TellFailure()
    {
        bFinished = true;
        IsPlayFailed = true;
        yield return Gone(ModalManager.Open1Button(Size.S, "", Text("MOVIE_FAILED_TEXT"), Text("MOVIE_FAILED_BUTTON"), null));
    }

    static IEnumerator Gone(ModalCommon? dialog)
    {
        while (dialog.Exists())
            yield return null;
    }

    /// <summary>Brings the movie onto the device if it may stay there, and gets it ready. A failure ends with the player's choice.</summary>
    public IEnumerator PrepareMovie(bool bStreaming, string path, string cookie, Action<bool, bool> callback, string filePath)
    {
        if (!bStreaming && path.StartsWith("http", StringComparison.Ordinal) && !ZorPlugin.IsOverAndroidQ())
        {
            var kept = LocalConfig.GetLocalPath(path);
            if (MoviePlayer.IsNeedDownload(path, kept))
            {
                var download = WWW.Download(path, kept, default, Network.AssetTypeId.Movie, filePath);
                try
                {
                    yield return download;
                }
                finally
                {
                    download.Dispose();
                }
                if (download.Error != AssetBundleError.None)
                {
                    // The server may not have this movie, so do not retry forever.
                    if (++failedDownloads > PatientTries)
                        yield return AskToRetry("MOVIE_ERROR_TEXT", callback);
                    else
                    {
                        yield return Gone(
                            ModalManager.Open1Button(
                                Size.M,
                                Text("NETWORK_00001"),
                                Text(download.Error == AssetBundleError.FileSaveFailed ? "NETWORK_00002" : "NETWORK_00003"),
                                Text("NETWORK_00004"),
                                null
                            )
                        );
                        callback(true, false);
                    }
                    yield break;
                }
                MoviePlayer.WriteHash(path, kept);
            }
            moviePlayer.OriginUrl = path;
            path = kept;
        }
        if (path != "")
            yield return moviePlayer.Prepare(path, cookie, filePath);
        if (moviePlayer.Status == MoviePlayer.MovieStatus.FinishPrepare)
            callback(false, false);
        else
            yield return AskToRetry(
                moviePlayer.Status == MoviePlayer.MovieStatus.TimeOut ? "MOVIE_TIMEOUT_TEXT" : "MOVIE_ERROR_TEXT",
                callback
            );
    }

    static IEnumerator AskToRetry(string text, Action<bool, bool> callback)
    {
        var answer = ModalManager.Ask(
            Size.S,
            "",
            Text(text),
            Text("MOVIE_TIMEOUT_SKIP_BUTTON"),
            Text("MOVIE_TIMEOUT_RETRY_BUTTON")
        );
        yield return answer;
        var retry = answer.Result<bool>();
        callback(retry, !retry);
    }
}
