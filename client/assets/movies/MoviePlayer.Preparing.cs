namespace VemraUtil;

using KITRA.App;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;

public sealed partial class MoviePlayer
{
    // Time-outs in a row of one movie, whoever plays it.
    static string keepOriginUrl = "";
    static int staticErrorCount;

    Routine? coTimeOut;
    int errorCount;
    string lastEventName = "";
    bool isReady;

    /// <summary>
    /// Opens an address or a file and waits until it can start; <see cref="Status"/> tells how that went. The cookie opens
    /// protected movies. The path in the list of files lets the server check that it is the current one.
    /// </summary>
    /// <param name="from">Where it will start, in seconds.</param>
    public IEnumerator Prepare(string url, string cookie, string filePath, double from = 0)
    {
        Init(null);
        Status = MovieStatus.None;
        IsFinish = false;
        if (url.StartsWith("http", StringComparison.Ordinal))
        {
            string? hash = null;
            if (AssetPathManager.IsValid && filePath != "")
            {
                hash = AssetPathManager.GetHash(AssetTypeId.Movie, filePath, true);
                if (hash == "")
                {
                    yield return AssetPathManager.RequestAndWait();
                    hash = AssetPathManager.GetHash(AssetTypeId.Movie, filePath, true);
                }
                if (hash == "")
                {
                    Status = MovieStatus.ErrorVideo;
                    yield break;
                }
            }
            url = AssetBundles.WWW.WithVersion(url, hash);
        }
        // A server may name anything. Windows would hand the player's sign-in to the machine in a path such as \\host\film.mp4.
        else if (
            !url.StartsWith(Places.Content, StringComparison.Ordinal)
            && !url.StartsWith(Files.Persistent, StringComparison.Ordinal)
        )
        {
            Status = MovieStatus.ErrorVideo;
            yield break;
        }
        yield return _PrepareCommon(url, cookie, from);
    }

    IEnumerator _PrepareCommon(string url, string cookie, double from)
    {
        if (MediaPlayer is not { } player)
            yield break;
        Status = MovieStatus.NowPreparing;
        ErrorString = "";
        lastEventName = "";
        isReady = false;
        player.Events.Clear();
        player.Events.Add(OnEvent);
        if (cookie != "")
        {
            player.ClearHeaders();
            player.SetHeader("Cookie", cookie);
            player.SetHeader("Authorization", "Basic " + Deployment.Key("movies"));
        }
        player.Open(url, from);
        var isTimeOut = false;
        coTimeOut?.Stop();
        coTimeOut = SceneManager.StartCoroutineByInstance(CheckTimeOut(on => isTimeOut = on));
        // Stop waiting if the player was destroyed meanwhile.
        while (!isReady && !isTimeOut && ErrorString == "" && player.Exists())
            yield return null;
        coTimeOut?.Stop();
        coTimeOut = null;
        if (!player.Exists())
            yield break;
        if (ErrorString == "" && !isReady)
            ReportTimeOut(OriginUrl != "" ? OriginUrl : url);
        Status =
            ErrorString != "" ? MovieStatus.ErrorVideo
            : isReady ? MovieStatus.FinishPrepare
            : MovieStatus.TimeOut;
    }

    void OnEvent(MovieEvent what)
    {
        lastEventName = what.ToString();
        switch (what)
        {
            case MovieEvent.MetaDataReady:
                OnMetadataReady?.Invoke();
                break;
            case MovieEvent.ReadyToPlay:
                isReady = true;
                break;
            case MovieEvent.FinishedPlaying:
                OnFinished?.Invoke();
                IsFinish = true;
                break;
            case MovieEvent.Error:
                ErrorString = MediaPlayer?.Error is { Length: > 0 } text ? text : "unknown";
                Hub.CrashlyticsLogException(
                    new IOException("[VemraUtil.MoviePlayer._PrepareCommon] mediaPlayer error=" + ErrorString)
                );
                OnError?.Invoke();
                break;
            case MovieEvent.Stalled:
                OnStalled?.Invoke();
                break;
            case MovieEvent.Unstalled:
                OnUnstalled?.Invoke();
                break;
            case MovieEvent.FinishedSeeking:
                OnFinisedSeeking?.Invoke();
                break;
        }
    }

    void ReportTimeOut(string movie)
    {
        if (keepOriginUrl != movie)
        {
            keepOriginUrl = movie;
            staticErrorCount = 0;
        }
        staticErrorCount++;
        errorCount++;
        Hub.CrashlyticsSetCustomKey("MoviePlayer_try1", staticErrorCount.ToString());
        Hub.CrashlyticsSetCustomKey("MoviePlayer_try2", errorCount.ToString());
        Hub.CrashlyticsSetCustomKey("MoviePlayer_progress", lastEventName);
        Hub.CrashlyticsSetCustomKey("MoviePlayer_file", movie);
        Hub.CrashlyticsLogException(new TimeoutException("[VemraUtil.MoviePlayer._PrepareCommon] Loading Timeout"));
    }
}
