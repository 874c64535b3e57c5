namespace KITRA.SceneBattle;

using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;
using MovieStatus = VemraUtil.MoviePlayer.MovieStatus;

/// <summary>Prepares and plays the movie of one card's skill cut-in.</summary>
public sealed class BattleCutinMoviePlayer : UIBase
{
    public MediaPlayer? videoPlayer;

    bool isReady;
    bool hasPlayedToEnd;

    public MovieStatus Status { get; private set; }
    public string ErrorString { get; private set; } = "";

    /// <summary>A preparation has failed or timed out. A later success does not clear it.</summary>
    public bool IsError { get; private set; }

    /// <summary>The movie has played to its end, or there is none.</summary>
    public bool IsFinished => !videoPlayer.Exists() || !videoPlayer.IsOpen || hasPlayedToEnd;

    /// <summary>Opens an address or a file without playing it, and reports how that went.</summary>
    public IEnumerator Prepare(string url, Action<MovieStatus>? onPrepared, string filePath)
    {
        Status = MovieStatus.None;
        ErrorString = "";
        if (AssetPathManager.IsValid && url.StartsWith("http", StringComparison.Ordinal) && videoPlayer.Exists())
        {
            if (HashOf(filePath) == "")
                yield return AssetPathManager.RequestAndWait();
            var hash = HashOf(filePath);
            if (hash == "")
            {
                onPrepared?.Invoke(MovieStatus.ErrorVideo);
                yield break;
            }
            url += (url.Contains('?') ? "&hash=" : "?hash=") + hash;
        }
        if (videoPlayer.Exists())
            yield return Open(videoPlayer, url);
        else
            Status = MovieStatus.ErrorVideo;
        onPrepared?.Invoke(Status);
    }

    static string HashOf(string filePath) => AssetPathManager.GetHash(AssetTypeId.Movie, filePath, true);

    IEnumerator Open(MediaPlayer player, string url)
    {
        Status = MovieStatus.NowPreparing;
        isReady = false;
        player.Events.Clear();
        player.Events.Add(OnMovieEvent);
        // Its music would play over that of the duel, or of the card's tree.
        player.Mute = true;
        player.Open(url);

        var isTimeOut = false;
        var watch = SceneManager.StartCoroutineByInstance(VemraUtil.MoviePlayer.CheckTimeOut(timedOut => isTimeOut = timedOut));
        while (!isReady && !isTimeOut && ErrorString == "" && player.Exists())
            yield return null;
        watch.Stop();

        if (ErrorString != "" || !player.Exists())
            Status = MovieStatus.ErrorVideo;
        else if (isTimeOut)
        {
            Hub.CrashlyticsLogException(new TimeoutException("[BattleCutinMoviePlayer.Prepare] Loading Timeout"));
            Status = MovieStatus.TimeOut;
        }
        else
            Status = MovieStatus.FinishPrepare;
        IsError |= Status != MovieStatus.FinishPrepare;
    }

    void OnMovieEvent(MovieEvent what)
    {
        switch (what)
        {
            case MovieEvent.ReadyToPlay:
                isReady = true;
                break;
            case MovieEvent.FinishedPlaying:
                hasPlayedToEnd = true;
                break;
            case MovieEvent.Error:
                ErrorString = videoPlayer?.Error is { Length: > 0 } text ? text : "unknown";
                Hub.CrashlyticsLogException(
                    new IOException("[BattleCutinMoviePlayer.Prepare] videoPlayer.errorReceived. error=" + ErrorString)
                );
                break;
        }
    }

    /// <summary>Plays the prepared movie from its start. The routine ends at once.</summary>
    public IEnumerator Play(MovieView? image)
    {
        if (!videoPlayer.Exists() || !image.Exists())
            Status = MovieStatus.ErrorVideo;
        else if (Status != MovieStatus.TimeOut)
        {
            image.Player = videoPlayer;
            Rewind(videoPlayer);
            videoPlayer.Play();
        }
        yield break;
    }

    public void Stop()
    {
        if (!videoPlayer.Exists())
            return;
        videoPlayer.Stop();
        Rewind(videoPlayer);
    }

    void Rewind(MediaPlayer player)
    {
        hasPlayedToEnd = false;
        // Seeking starts the decoder anew, which would delay the first frame.
        if (player.Position > 0)
            player.Seek(0);
    }

    public void Dispose()
    {
        if (videoPlayer.Exists())
            videoPlayer.Close();
        videoPlayer = null;
        Status = MovieStatus.None;
    }
}
