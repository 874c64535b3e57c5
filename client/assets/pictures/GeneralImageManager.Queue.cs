namespace VemraUtil;

using AssetBundles;

public sealed partial class GeneralImageManager
{
    const int kDownloadCountMax = 3;

    /// <summary>One picture that is being fetched, and all who wait for it.</summary>
    sealed class LoadData(string filePath, LoadType type, string tag)
    {
        public readonly string filePath = filePath,
            tag = tag;
        public LoadType loadType = type;
        public readonly List<Action<Texture?>> onFinishedEvent = [];
        public readonly List<Action<AssetBundleError>> onErrorEvent = [];

        /// <summary>Where it will be shown; null for a place that only its caller knows.</summary>
        public readonly List<Node?> places = [];

        /// <summary>The player looks at its empty place. The view itself may be hidden until the picture comes.</summary>
        public bool IsMissed =>
            places.Exists(place =>
                place == null || place.Exists() && place.Parent is not { ActiveInTree: false } && place.IsOnScreen
            );
    }

    readonly List<LoadData> queue = [],
        nowQueue = [];
    Routine? loop;

    public static bool IsBusy => IsExistInstance && Instance.queue.Count > 0;

    /// <summary>A picture that is to be shown is on its way.</summary>
    public static bool IsAwaited => IsExistInstance && Instance.queue.Exists(static x => x.loadType != LoadType.DownloadOnly);

    /// <summary>The pictures that are being fetched now, in the order in which they were begun.</summary>
    internal static IEnumerable<string> Begun => Instance.nowQueue.Select(static x => x.filePath);

    void Add(
        string filePath,
        Action<Texture?>? onFinish,
        LoadType type,
        string tag,
        bool bHighPriority,
        Action<AssetBundleError>? onError,
        Node? place
    )
    {
        // What is in memory is shown at once: a wait of one frame would make every view blink.
        if (type != LoadType.DownloadOnly && cache.TryGetValue(filePath, out var known) && known.texture.IsReady())
        {
            if (onFinish != null)
                Call(onFinish, known.texture);
            return;
        }
        var at = queue.FindIndex(x => x.filePath == filePath);
        var data = at < 0 ? new LoadData(filePath, type, tag) : queue[at];
        // If one caller wants to show it and another to store it, do both.
        if (data.loadType != type)
            data.loadType = LoadType.LoadOrDownload;
        if (at < 0)
            queue.Insert(bHighPriority && queue.Count > 1 ? 1 : queue.Count, data);
        else if (bHighPriority && at > 1)
        {
            queue.RemoveAt(at);
            queue.Insert(1, data);
        }
        if (type != LoadType.DownloadOnly)
            data.places.Add(place);
        if (onFinish != null)
            data.onFinishedEvent.Add(onFinish);
        if (onError != null)
            data.onErrorEvent.Add(onError);
        // A fault may have ended the last one.
        if (loop is not { IsRunning: true })
            loop = StartRoutine(Loop());
    }

    IEnumerator Loop()
    {
        while (true)
        {
            if (!bCacheDeleting && queue.Count > 0)
            {
                // A list of known pictures must not fill one row a frame.
                foreach (var data in queue.FindAll(x => cache.ContainsKey(x.filePath) && !nowQueue.Contains(x)))
                    End(data, AssetBundleError.None);
                if (nowQueue.Count < kDownloadCountMax && Next() is { } next)
                    StartRoutine(Work(next));
            }
            yield return null;
        }
    }

    /// <summary>A dialog's pictures must not wait for those of the whole screen below it.</summary>
    LoadData? Next() => queue.Find(x => !nowQueue.Contains(x) && x.IsMissed) ?? queue.Find(x => !nowQueue.Contains(x));

    IEnumerator Work(LoadData data)
    {
        nowQueue.Add(data);
        var fetch = Fetch(data);
        yield return fetch;
        // Whoever waits for the picture hears of a fault, too.
        End(data, fetch.Trouble() == null ? fetch.Result<AssetBundleError>() : AssetBundleError.DownloadFailed);
    }

    /// <summary>Its outcome is the error.</summary>
    IEnumerator Fetch(LoadData data)
    {
        var path = data.filePath == "" ? "" : DiskPath(data.filePath);
        var error = AssetBundleError.None;
        if (path != "" && data.loadType != LoadType.LoadOnly && IsNeedDownload(data.filePath))
        {
            var download = DownloadPicture(data, path);
            yield return download;
            error = download.Result<AssetBundleError>();
        }
        // Also for those who joined a mere download while it ran.
        if (
            path != ""
            && error == AssetBundleError.None
            && data.loadType != LoadType.DownloadOnly
            && !cache.ContainsKey(data.filePath)
        )
        {
            var read = Background.Run(() => ReadFile(data.filePath, path));
            yield return read;
            Keep(data, read.Result);
        }
        yield return new Outcome(error);
    }

    /// <summary>Its outcome is the error.</summary>
    IEnumerator DownloadPicture(LoadData data, string path)
    {
        if (AssetPathManager.IsValid && PathHash(data.filePath) == "")
            yield return AssetPathManager.RequestAndWait();
        var www = new WWW(ServerUrl + WithEnding(GetUrlEncode(data.filePath)), PathHash(data.filePath));
        yield return www;
        if (www.Error != AssetBundleError.None)
        {
            Engine.Log.Once($"picture {data.filePath}: {www.Error}");
            yield return new Outcome(AssetBundleError.DownloadFailed);
            yield break;
        }
        var bytes = www.bytes!;
        var isSeen = data.loadType != LoadType.DownloadOnly;
        var picture = Background.Run(() => isSeen ? Texture.Read(data.filePath, bytes) : null);
        var write = Background.Run(() => WriteFile(path, bytes));
        yield return picture;
        Keep(data, picture.Result);
        yield return write;
        if (write.Result)
        {
            FullDisk.Forget();
            yield break;
        }
        FullDisk.Tell();
        yield return new Outcome(AssetBundleError.FileSaveFailed);
    }

    void End(LoadData data, AssetBundleError error)
    {
        queue.Remove(data);
        nowQueue.Remove(data);
        if (error != AssetBundleError.None)
            foreach (var call in data.onErrorEvent)
                Call(call, error);
        var texture = cache.GetValueOrDefault(data.filePath)?.texture;
        foreach (var call in data.onFinishedEvent)
            Call(call, texture);
    }

    // One screen's mistake must not leave the others waiting.
    static void Call<T>(Action<T> call, T value)
    {
        try
        {
            call(value);
        }
        catch (Exception e)
        {
            Engine.Log.Error("picture callback", e);
        }
    }

    /// <summary>Drops the loads that wait, without an answer, and waits for those that run. What is asked for meanwhile comes.</summary>
    public static IEnumerator ClearQueue()
    {
        var manager = Instance;
        var running = Instance.nowQueue.ToArray();
        manager.queue.RemoveAll(x => !running.Contains(x));
        yield return Wait.Until(() => !running.Any(manager.nowQueue.Contains));
    }

    /// <summary>Drops the waiting pictures of a screen, but never the first of the queue.</summary>
    public static void ClearQueueWithTag(string tag)
    {
        var queue = Instance.queue;
        var running = Instance.nowQueue;
        for (var i = queue.Count - 1; i > 0; i--)
            if (queue[i].tag == tag && !running.Contains(queue[i]))
                queue.RemoveAt(i);
    }
}
