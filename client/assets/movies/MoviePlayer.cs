namespace VemraUtil;

/// <summary>One movie from an address or a file: gets it ready, plays it on a view and tells its owner what happens.</summary>
public sealed partial class MoviePlayer : IDisposable
{
    public enum MovieStatus
    {
        None,
        NowPreparing,
        FinishPrepare,
        ErrorVideo,
        Playing,
        TimeOut,
    }

    public Action? OnError,
        OnFinished,
        OnMetadataReady,
        OnStalled,
        OnUnstalled,
        OnFinisedSeeking;

    MediaPlayer? mediaPlayer;

    public bool IsFinish { get; set; }
    public MovieStatus Status { get; set; }
    public string ErrorString { get; private set; } = "";

    /// <summary>Where a movie that plays from its kept file came from; reports name it.</summary>
    public string OriginUrl { get; set; } = "";

    /// <summary>The player itself, for subtitles and its own volume.</summary>
    public MediaPlayer? MediaPlayer => mediaPlayer.Exists() ? mediaPlayer : null;

    public bool IsPlaying => MediaPlayer is { IsPlaying: true };
    public int Width => MediaPlayer?.Width ?? 0;
    public int Height => MediaPlayer?.Height ?? 0;
    public double CurrentTime => MediaPlayer?.Position ?? 0;
    public double MovieTime => MediaPlayer?.Length ?? 0;

    /// <summary>0 to 1; setting it goes there.</summary>
    public float Progress
    {
        get => MovieTime > 0 ? (float)(CurrentTime / MovieTime) : 0;
        set => MediaPlayer?.Seek(MovieTime * value);
    }

    /// <summary>Gets the player ready, as loud as music is set.</summary>
    public void Init(Node? parent)
    {
        if (MediaPlayer == null)
            mediaPlayer = Node.Create("MoviePlayer", parent.Exists() ? parent : null).Need<MediaPlayer>();
        // The sound manager's own switch may be off for the film's sake.
        var settings = KITRA.Data.SaveData.Instance.userData;
        mediaPlayer!.Volume = settings.VolumeBGM * Sound.Manager.MusicLevel;
        mediaPlayer.Mute = settings.IsMuteBGM;
    }

    /// <summary>Starts it, or goes on after a pause. The picture that stood in for the movie gives way to the view.</summary>
    public IEnumerator Play(RawPicture? image, MovieView? display, bool bSetSize)
    {
        if (MediaPlayer is not { } player)
        {
            Status = MovieStatus.ErrorVideo;
            yield break;
        }
        if (Status == MovieStatus.TimeOut)
            yield break;
        if (Status == MovieStatus.Playing)
        {
            player.Play();
            yield break;
        }
        if (display.Exists())
            display.Player = player;
        player.Play();
        yield return null;
        BehaviourBase.SetActive(image, false);
        BehaviourBase.SetActive(display, true);
        if (bSetSize && display.Exists() && Width >= 1 && Height >= 1)
            display.Node.Size = new(Width, Height);
        Status = MovieStatus.Playing;
    }

    public void Pause() => MediaPlayer?.Pause();

    public void Stop() => MediaPlayer?.Stop();

    public void Dispose()
    {
        MediaPlayer?.Node.Destroy();
        mediaPlayer = null;
        coTimeOut?.Stop();
        coTimeOut = null;
        Status = MovieStatus.None;
    }

    /// <summary>Calls back after the time that a movie has to get ready.</summary>
    public static IEnumerator CheckTimeOut(Action<bool> onTimeOut)
    {
        yield return Wait.UnscaledSeconds(60);
        onTimeOut(true);
    }
}
