namespace KITRA.Common;

using KITRA.Common.Movie;
using KITRA.Modal;
using VemraUtil;
using VemraUtil.Animation;
using VemraUtil.Scene;

public enum MediaType
{
    None,
    Picture,
    Movie,
}

/// <summary>Shows one picture or one movie over the whole screen until the player has seen enough. Run <see cref="Open"/> to its end.</summary>
public sealed partial class FullScreenViewMediaController : UIBase
{
    const float MusicFade = .5f;

    /// <summary>Once it is open, also when the movie cannot be played.</summary>
    [Runtime]
    public Action? DidOpen;

    /// <summary>Covers it at the end, in place of its fading out.</summary>
    [Runtime]
    public IEnumerator? WillClose;

    public required Node runningUiPrefab,
        goPauseRoot,
        goLogo,
        titleRoot;
    public required Text textTitle,
        textAbout;
    public required AnimationInOut anmInOut;
    public required Group canvasGroupAnim;
    public required RawPicture imagePicture;
    public required MovieView displayUGUI;
    public required SubtitleView subtitlesUGUI;
    public required Engine.Button buttonPlay,
        buttonClose,
        buttonShare;
    public required UIEventTrigger eventTrigger;
    public required Slider sliderProgress;
    public required SeekBar seekBar;

    readonly MoviePlayer moviePlayer = new();
    ModalCommon? modalSkip;
    Node? goRunningUI;
    bool bFinished,
        bBgmPause,
        bOpenModalSkip,
        wasKeptAwake;
    double startSec,
        endSec;

    /// <summary>Off, it stays for the next movie.</summary>
    public bool IsAutoDestroy { get; set; } = true;

    /// <summary>The movie could not be played, or the player gave up on it.</summary>
    public bool IsPlayFailed { get; private set; }

    protected override void OnCreate()
    {
        if (canvasGroupAnim.Exists())
            canvasGroupAnim.Alpha = 0;
        goLogo.Active = false;
        // A canvas without a camera would be drawn over the viewer's own dialogs.
        SceneManager.RegisterCanvas(Node.Get<Canvas>(), true);
        SceneManager.SetCanvasCamera(Node, true);
    }

    // Nobody touches anything during a movie, so the system would switch the screen off.
    protected override void OnEnable()
    {
        wasKeptAwake = Device.KeepAwake;
        Device.KeepAwake = true;
    }

    protected override void OnDisable() => Device.KeepAwake = wasKeptAwake;

    protected override void OnDestroy()
    {
        RemoveBackActions();
        moviePlayer.Dispose();
        ResumeMusic();
        base.OnDestroy();
    }

    void RemoveBackActions()
    {
        BackButtonManager.DelItemBackAction(OpenSkipModal);
        BackButtonManager.DelItemBackAction(Close);
    }

    void ResumeMusic()
    {
        if (bBgmPause)
            Sound.Manager.UnPauseBGM(MusicFade);
        bBgmPause = false;
    }

    /// <summary>Plays a movie from beginning to end and keeps its file on the device. A tap asks whether to skip it, if that is allowed.</summary>
    public IEnumerator PlayWhole(string path, string filePath = "", bool canSkip = true, string? subtitles = null) =>
        Open(
            MediaType.Movie,
            path,
            thumbnail: "",
            bSkipModalByTap: canSkip,
            bDestroyByTap: false,
            bStreaming: false,
            bOpenModalSkip: false,
            startSec: 0,
            endSec: 0,
            cookie: "",
            subtitles,
            filePath
        );

    /// <param name="path">A picture of the content server, or a movie's address or file.</param>
    /// <param name="thumbnail">Shown until the movie plays.</param>
    /// <param name="bSkipModalByTap">A tap and the back key ask whether to skip.</param>
    /// <param name="bDestroyByTap">A tap closes it.</param>
    /// <param name="bStreaming">The movie is not kept on the device.</param>
    /// <param name="bOpenModalSkip">The question tells how long the movie still is.</param>
    /// <param name="filePath">The movie's name in the list of files.</param>
    public IEnumerator Open(
        MediaType media,
        string path,
        string thumbnail,
        bool bSkipModalByTap,
        bool bDestroyByTap,
        bool bStreaming,
        bool bOpenModalSkip,
        double startSec,
        double endSec,
        string cookie,
        string? sideloadSubtitlePath,
        string filePath
    )
    {
        this.startSec = startSec;
        this.endSec = endSec;
        this.bOpenModalSkip = bOpenModalSkip;
        // A viewer that is used again must forget its last movie.
        bFinished = false;
        IsPlayFailed = false;
        hasGivenUp = false;
        opening = null;
        modalSkip = null;
        imagePicture.Texture = null;
        imagePicture.Node.Active = true;
        // Set before loading, or the back key would reach the screen below while the viewer opens.
        BackButtonManager.SetBackAction(bSkipModalByTap ? OpenSkipModal : Close);
        if (media == MediaType.Picture)
            OpenPicture(path);
        else
            yield return OpenMovie(
                path,
                thumbnail,
                bSkipModalByTap,
                bDestroyByTap,
                bStreaming,
                cookie,
                sideloadSubtitlePath,
                filePath
            );

        if (opening != null)
            yield return opening;
        DidOpen?.Invoke();
        SetButtonListener(buttonShare, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            StartRoutine(OnShare());
        });
        SetButtonListener(buttonClose, Close);
        while (!bFinished && !(media == MediaType.Movie && HasEnded()))
            yield return null;

        RemoveBackActions();
        // While it fades out, nobody is asked whether to skip it.
        eventTrigger.onClick = null;
        moviePlayer.Pause();
        ResumeMusic();
        if (WillClose != null)
            yield return WillClose;
        else if (!hasGivenUp && anmInOut.Exists())
            yield return anmInOut.Out();
        if (media == MediaType.Movie)
            moviePlayer.Dispose();
        if (IsAutoDestroy)
            Node.Destroy();
    }

    bool HasEnded()
    {
        if (moviePlayer.IsFinish)
            return true;
        if (endSec <= 0 || moviePlayer.CurrentTime < endSec)
            return false;
        moviePlayer.Pause();
        return true;
    }

    void FadeIn()
    {
        if (anmInOut.Exists())
            opening = anmInOut.In();
    }

    void OpenPicture(string path)
    {
        FadeIn();
        goPauseRoot.Active = true;
        buttonPlay.Node.Active = false;
        sliderProgress.Node.Active = false;
        subtitlesUGUI.Node.Active = false;
        GeneralImageManager.Load(
            path,
            texture =>
            {
                imagePicture.Texture = texture;
                if (texture == null || !imagePicture.Exists())
                    return;
                var view = imagePicture.Node;
                var aspect = (float)texture.Width / texture.Height;
                if (texture.Width == texture.Height && view.Parent is { } parent)
                    view.Size = view.Size with { Y = parent.Size.Y };
                view.Size = new(aspect * view.Size.Y, view.Size.Y);
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            false,
            null
        );
    }

    // ---- while it is open

    void OnTap(bool bSkipModalByTap, bool bDestroyByTap)
    {
        SePlayer.PlaySE(SeId.Select, false);
        if (bDestroyByTap)
            bFinished = true;
        else if (bSkipModalByTap)
            OpenSkipModal();
        else if (goPauseRoot is { Active: false })
        {
            goPauseRoot.Active = true;
            moviePlayer.Pause();
            if (!sliderProgress.Exists())
                return;
            sliderProgress.Changed.Clear();
            sliderProgress.Value = moviePlayer.Progress;
            sliderProgress.Changed.Add(share => moviePlayer.Progress = share);
        }
    }

    void Resume()
    {
        SePlayer.PlaySE(SeId.Select, false);
        goPauseRoot.Active = false;
        StartRoutine(moviePlayer.Play(null, null, false));
    }

    public void Close()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        bFinished = true;
    }

    public void OpenSkipModal()
    {
        if (modalSkip.Exists())
            return;
        moviePlayer.Pause();
        if (bOpenModalSkip)
        {
            var end = endSec > 0 ? endSec : moviePlayer.MovieTime;
            modalSkip = ModalManager.OpenMovieSkipModal(
                (int)Math.Max(end - moviePlayer.CurrentTime, 0),
                () =>
                {
                    GoOn();
                    if (seekBar.Exists())
                        seekBar.OnRequest = true;
                },
                () =>
                {
                    bFinished = true;
                    seekBar.Node.Active = false;
                }
            );
        }
        else
            modalSkip = ModalManager.Open2ButtonM(
                "",
                Text("MOVIE_SKIP_TEXT"),
                Text("MOVIE_SKIP_CANCEL"),
                GoOn,
                Text("MOVIE_SKIP_OK"),
                () => bFinished = true
            );

        void GoOn()
        {
            StartRoutine(moviePlayer.Play(null, null, false));
            // A press of the back key has removed this action, a tap has not.
            BackButtonManager.DelItemBackAction(OpenSkipModal);
            BackButtonManager.SetBackAction(OpenSkipModal);
            modalSkip = null;
        }
    }

    /// <summary>Only the picture or film is shared, without the velvet beside it.</summary>
    public IEnumerator OnShare()
    {
        var shown = displayUGUI.IsActive ? displayUGUI.Node : imagePicture.Node;
        goLogo.SetParent(shown);
        yield return VemraUtil.Share.Share.ShareWithLogo(
            Data.ServerSettingManager.GetTextValue(Network.ServerSettingType.ShareMessage),
            SetLogo,
            shown
        );
        yield return Wait.Until(() => VemraUtil.Share.Share.IsFinished);
    }

    void SetLogo(bool isShown)
    {
        goLogo.Active = isShown;
        goPauseRoot.Active = !isShown;
        global::UI.TapEffectManager.Enable = !isShown;
    }

    static string Text(string key) => Localize.LocalizeManager.Get(key);
}
