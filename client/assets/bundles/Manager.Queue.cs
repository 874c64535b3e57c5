namespace AssetBundles;

public sealed partial class Manager
{
    const int kDownloadCountMax = 3;

    /// <summary>Longer than a screen that loads takes from one file to the next.</summary>
    const float CalmSeconds = .25f;

    /// <summary>A transfer that waits or runs, and the tag its bundle will be loaded under.</summary>
    sealed record DownloadData(string tag, string assetbundleName, WWW www)
    {
        /// <summary>How many asked for it.</summary>
        public int Requests = 1;
    }

    readonly List<DownloadData> downloadQueue = [];
    readonly List<DownloadData> nowDownloadings = [];
    Routine? downloadProc;
    double lastWait;

    /// <summary>Nobody waits for a call, a bundle or a picture. What is for later is fetched only then, one file at a time.</summary>
    public static bool IsCalm => !Instance.IsBusy && Clock.RealTime > Instance.lastWait + CalmSeconds;

    bool IsBusy => downloadQueue.Count > 0 || VemraUtil.GeneralImageManager.IsBusy || NetworkManager.IsConnecting;

    /// <summary>A screen waits for a bundle or a picture that is on its way.</summary>
    public static bool IsAwaited =>
        Instance.downloadQueue.Exists(static x => x.www.Type == WWWType.LoadOrDownload)
        || VemraUtil.GeneralImageManager.IsAwaited;

    /// <summary>Also starts it again if a fault has ended it.</summary>
    static void StartDownloadLoop()
    {
        if (Instance.downloadProc is not { IsRunning: true })
            Instance.downloadProc = Instance.StartRoutine(Instance.DownloadLoop());
    }

    IEnumerator DownloadLoop()
    {
        while (true)
        {
            if (
                nowDownloadings.Count < Math.Min(kDownloadCountMax, downloadQueue.Count)
                && downloadQueue.Find(x => !nowDownloadings.Contains(x)) is { } next
            )
                StartRoutine(DownloadCore(next));
            if (IsBusy)
                lastWait = Clock.RealTime;
            yield return null;
        }
    }

    IEnumerator DownloadCore(DownloadData data)
    {
        nowDownloadings.Add(data);
        // Whatever breaks down in it, its place is free for the next.
        yield return Take(data);
        data.www.Dispose();
        downloadQueue.Remove(data);
        nowDownloadings.Remove(data);
    }

    IEnumerator Take(DownloadData data)
    {
        var www = data.www;
        yield return www;
        if (www.Error == AssetBundleError.None && www.assetBundle is { } bundle)
        {
            UnloadAsset(data.assetbundleName, false);
            loadedAssetBundles[data.assetbundleName] = new(data.tag, bundle);
        }
        else if (www.Error is not (AssetBundleError.None or AssetBundleError.Cancel))
            Engine.Log.Once($"bundle {data.assetbundleName}: {www.Error}");
        // Who only wants the file asks the player himself.
        if (www is { Error: AssetBundleError.FileSaveFailed, Type: WWWType.LoadOrDownload })
            FullDisk.Tell();
    }

    /// <summary>The transfer that will load a bundle; null if it is loaded already.</summary>
    internal static WWW? Queue(string name, string tag) =>
        IsLoaded(name) ? null : Instance.Join(name) ?? Instance.Add(tag, name, WWW.LoadFromCacheOrDownload);

    WWW QueueDownload(string name)
    {
        Log("[AssetBundles.Manager.DownloadAsset] download name=" + name);
        return Join(name) ?? Add("", name, WWW.Download);
    }

    /// <summary>The transfer that is on its way for somebody else already.</summary>
    WWW? Join(string name)
    {
        if (downloadQueue.Find(x => x.assetbundleName == name) is not { } data)
            return null;
        data.Requests++;
        return data.www;
    }

    WWW Add(string tag, string name, Func<string, string, Hash128, AssetTypeId, string, WWW> make)
    {
        var www = make(
            ServerUrl + name,
            SavePath(name),
            assetBundleManifest?.GetAssetBundleHash(name) ?? default,
            AssetTypeId.AssetBundle,
            name
        );
        downloadQueue.Add(new(tag, name, www));
        return www;
    }

    public static bool IsExistQueue(WWW www) => Instance.downloadQueue.Exists(x => x.www == www);

    /// <summary>Takes one request back. A bundle that nobody else wants and that still waits for its turn is dropped: its load ends with Cancel.</summary>
    public static void ClearQueue(string assetBundleName)
    {
        var queue = Instance.downloadQueue;
        var running = Instance.nowDownloadings;
        if (queue.Find(x => x.assetbundleName == assetBundleName && !running.Contains(x)) is not { } data)
            return;
        if (--data.Requests > 0)
            return;
        data.www.Cancel();
        queue.Remove(data);
    }

    /// <summary>Drops all that wait. Those that run go on and still load their bundles, but hold nobody up.</summary>
    public static void ResetQueue()
    {
        var queue = Instance.downloadQueue;
        var running = Instance.nowDownloadings;
        foreach (var data in queue)
            if (!running.Contains(data))
                data.www.Cancel();
        queue.Clear();
        running.Clear();
    }
}
