namespace KITRA.SceneZuderIrir;

using System.Numerics;
using KITRA.App;
using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.SceneHome.UI;
using VemraUtil;
using VemraUtil.Animation;
using MovieData = KITRA.Data.MovieDataManager.MovieData;

/// <summary>Plays a video over the whole screen, and tells the server how far it was watched.</summary>
public sealed partial class ZuderIrirPlayer : UIBase
{
    const float WatermarkAlpha = 3 / 255f;

    /// <summary>As in the clip "Player_In".</summary>
    const float StartScale = .45f;

    [Runtime]
    public Action? DidOpen,
        WillClose;

    [Runtime]
    public Action<MovieData>? OnNextMovie;

    /// <summary>After the dialog of a failed load: whether to try again.</summary>
    [Runtime]
    public Action<bool>? OnError;

    /// <summary>Quality or subtitles have changed: the owner opens the video again at this percentage.</summary>
    [Runtime]
    public Action<int>? OnChangeQuality;
    public required AnimationInOut animInOut;
    public required MovieView displayUGUI;
    public required SubtitleView subtitlesUGUI;
    public required ZuderIrirPlayerUI playerUI;
    public Text[] textWatermarks = [];
    public required Node goRunningUI;

    /// <summary>The row's thumbnail, which stands for the video until its first picture.</summary>
    public required RawPicture imagePoster;

    readonly MoviePlayer moviePlayer = new();
    MovieData movieData = null!;

    /// <summary>Opens or reloads the video, then waits for its cookie to expire. The next opening, reload or close stops it.</summary>
    Routine? coStream;
    Routine? overlays;
    bool bIn,
        bEndMovie;

    /// <summary>The video has started at its start position; before that its position is meaningless.</summary>
    bool isShown;

    int Progress => isShown ? (int)(moviePlayer.Progress * 100) : movieData.Data!.progress;

    protected override void OnCreate()
    {
        SetWatermark();
        BindControls();
    }

    protected override void OnDestroy()
    {
        moviePlayer.Dispose();
        base.OnDestroy();
    }

    // Keep the screen on: nobody touches anything during a video.
    protected override void OnEnable() => Device.KeepAwake = true;

    protected override void OnDisable() => Device.KeepAwake = false;

    protected override void OnPause() => moviePlayer.Pause();

    // The video stays paused; show the controls so that it can be continued.
    protected override void OnResume()
    {
        if (bIn && isShown)
            playerUI.On();
    }

    protected override void OnQuit()
    {
        if (bIn)
            ReportBreak();
    }

    void SetWatermark()
    {
        var account = Convert.ToBase64String(
            Crypt.TripleDES.Encrypt(Settings.ZuderirirWatermarkKey, VemraUtil.Pf.ZorPlugin.AuthCode)
        );
        foreach (var label in textWatermarks)
        {
            label.Value = FormattableString.Invariant($"{account}{GameTimer.Now.ToLocalTime():yyyyMMddHHmm}");
            label.Alpha = WatermarkAlpha;
        }
    }

    /// <summary>The answer renews the video's address and cookie.</summary>
    public static object SendStart(MovieData movie, int progress) =>
        new InfoStartMovie { post_data = { movie_id = movie.Data!.movie_id, progress = progress } }.Send(QueueType.Sync);

    /// <summary>A player that is open already changes to the video in place.</summary>
    public void Open(MovieData data, int startProgress)
    {
        movieData = data;
        Node.Active = true;
        StartStream(Stream(startProgress));
    }

    /// <summary>The player will grow out of this row, and shrink towards it.</summary>
    public void GrowFrom(Node row)
    {
        var place = row.ToScreen(row.Rect.Centre) / new Vector2(Screen.Width, Screen.Height);
        // Scaled about this pivot, its middle lies on the row's middle.
        Node.Pivot = (place - new Vector2(StartScale / 2)) / (1 - StartScale);
    }

    void StartStream(IEnumerator stream)
    {
        coStream?.Stop();
        coStream = StartRoutine(stream);
    }

    IEnumerator Stream(int startProgress)
    {
        SetAlone(true);
        bEndMovie = false;
        isShown = false;
        moviePlayer.OnFinished = null;
        moviePlayer.OnError = null;
        displayUGUI.Player = null;
        subtitlesUGUI.Player = null;
        playerUI.ResetSettings(moviePlayer, movieData.Master?.title);
        goRunningUI.Active = true;
        if (!bIn)
        {
            bIn = true;
            playerUI.ResetSound();
            imagePoster.Node.Active = true;
            PictureRequest.Load(movieData.Master!.ThumbnailImagePath, imagePoster);
            BackButtonManager.SetBackAction(Close);
            StartRoutine(WithoutTaps(animInOut.In()));
        }
        yield return moviePlayer.Prepare(movieData.UrlWithQuality, movieData.Data!.cookie, "");
        yield return Wait.While(() => animInOut.IsPlaying);
        if (moviePlayer is { Status: MoviePlayer.MovieStatus.FinishPrepare, MediaPlayer: { } player })
        {
            if (startProgress > 0)
                player.Seek(player.Length * startProgress / 100);
            yield return Wait.While(() => player.IsSeeking);
            if (player.Error == "")
            {
                yield return Play(player);
                yield break;
            }
        }
        yield return AskRetry();
    }

    IEnumerator Play(MediaPlayer player)
    {
        playerUI.ApplySound();
        subtitlesUGUI.Player = player;
        SetSubtitle();
        moviePlayer.OnFinished = OnMovieEnd;
        moviePlayer.OnError = () => StartStream(Reload());
        moviePlayer.OnStalled = () => goRunningUI.Active = true;
        moviePlayer.OnUnstalled = () => goRunningUI.Active = false;
        goRunningUI.Active = false;
        isShown = true;
        if (!MediaPlayer.HasDecoder)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("ZUDERIRIR_NO_DECODER"));
        yield return moviePlayer.Play(null, displayUGUI, false);
        imagePoster.Node.Active = false;
        DidOpen?.Invoke();
        yield return MoviePlayer.CheckExpire(movieData.Data!.cookie, () => StartStream(Reload()));
    }

    IEnumerator AskRetry()
    {
        goRunningUI.Active = false;
        var isTimeOut = moviePlayer.Status == MoviePlayer.MovieStatus.TimeOut;
        var answer = ModalManager.Ask(
            Size.S,
            "",
            LocalizeManager.Get(isTimeOut ? "ZUDERIRIR_MOVIE_TIMEOUT_TEXT" : "ZUDERIRIR_MOVIE_ERROR_TEXT"),
            LocalizeManager.Get("ZUDERIRIR_MOVIE_ERROR_CLOSE"),
            LocalizeManager.Get("ZUDERIRIR_MOVIE_ERROR_RETRY")
        );
        yield return answer;
        OnError?.Invoke(answer.Result<bool>());
    }

    /// <summary>A video that breaks again where it broke before would reload for ever, so that is reported instead.</summary>
    IEnumerator Reload()
    {
        var progress = Progress;
        if (moviePlayer.ErrorString != "" && progress <= movieData.Data!.progress)
        {
            yield return AskRetry();
            yield break;
        }
        goRunningUI.Active = true;
        yield return SendStart(movieData, progress);
        yield return Stream(progress);
    }

    void OnMovieEnd()
    {
        SetEnded(true);
        var record = movieData.Data!;
        new InfoEndMovie { post_data = { movie_id = record.movie_id, progress = 100 } }.Send(QueueType.Less);
        record.status = (int)MovieStatus.Played;
        record.progress = 100;
        var followers = movieData.Master?.next ?? [];
        var next = followers.Length == 0 ? null : MovieDataManager.Get(followers[Luck.Range(0, followers.Length)].movie_id);
        if (next?.Master is { IsInPeriod: true })
            OnNextMovie?.Invoke(next);
        else
            playerUI.On();
    }

    void SetEnded(bool isEnded)
    {
        bEndMovie = isEnded;
        playerUI.VisibleRestart(isEnded);
    }

    public void Close()
    {
        if (!bIn)
            return;
        bIn = false;
        coStream?.Stop();
        ReportBreak();
        BackButtonManager.DelItemBackAction(Close);
        moviePlayer.OnError = null;
        moviePlayer.Stop();
        WillClose?.Invoke();
        StartRoutine(Leave());
    }

    void ReportBreak()
    {
        if (bEndMovie)
            return;
        // A film that was once watched to its end stays so.
        if (isShown && movieData.Data!.Status != MovieStatus.Played)
            movieData.SetProgress(moviePlayer.CurrentTime, moviePlayer.MovieTime);
        new InfoBreakMovie { post_data = { movie_id = movieData.Data!.movie_id, progress = movieData.Data.progress } }.Send(
            QueueType.Less
        );
    }

    IEnumerator Leave()
    {
        yield return WithoutTaps(animInOut.Out());
        SetAlone(false);
        moviePlayer.Dispose();
        Node.Active = false;
    }

    static IEnumerator WithoutTaps(Operation clip)
    {
        using (new Hold(Off.Taps))
            yield return clip;
    }

    /// <summary>Hides toasts, the launcher button and the phone's status icons during a video.</summary>
    void SetAlone(bool isAlone)
    {
        overlays?.Stop();
        overlays = isAlone ? StartRoutine(Hold.Lasting(Off.Overlays)) : null;
        PhoneUIManager.Instance?.IsActiveUI = !isAlone;
    }
}
