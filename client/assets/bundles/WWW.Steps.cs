namespace AssetBundles;

public sealed partial class WWW
{
    const int MostTries = 3;

    enum State
    {
        Start,
        Downloading,
        Loading,
        WaitingForPaths,
    }

    State state;
    float time,
        prevProgress;
    int tries;
    bool bAssetRequestFinished,
        isPathRequested;

    bool UpdateLoadOrDownload()
    {
        switch (state)
        {
            case State.Start:
                return Start();
            case State.WaitingForPaths:
                return !bAssetRequestFinished || Start();
            case State.Downloading:
                if (UpdateDownload())
                    return true;
                return Error == AssetBundleError.None && type == WWWType.LoadOrDownload && OpenBundle();
            default:
                if (!assetBundleRequest!.IsFinished)
                    return true;
                if (assetBundleRequest.Result != null)
                    return false;
                // Without its hash the file is fetched anew next time.
                Files.Delete(savePath + HashEnding);
                Log.Once($"bundle {_url} cannot be read: {assetBundleRequest.Error?.Message}");
                return Fail(AssetBundleError.LoadFailed);
        }
    }

    bool Start()
    {
        // Its name would have led out of the cache.
        if (savePath == "")
            return Fail(AssetBundleError.LoadFailed);
        if (type == WWWType.LoadOnly)
            return OpenBundle();
        if (!IsNeedDownload())
        {
            if (Manager.IsEnableCrashlyticsLog && new FileInfo(savePath) is { Exists: true } kept)
                Manager.Log(
                    $"[AssetBundles.WWW.UpdateLoadOrDownload] nothing download file. hash={hash}, version={ServerConfig.Version}, CreationTimeUtc={kept.CreationTimeUtc:u}, fileSize={kept.Length}"
                );
            return type == WWWType.LoadOrDownload && OpenBundle();
        }

        var assetHash = AssetPathManager.GetHash(assetType, assetPath, true);
        if (AssetPathManager.IsValid && assetHash == "" && !isPathRequested)
        {
            isPathRequested = true;
            state = State.WaitingForPaths;
            AssetPathManager.Request(() => bAssetRequestFinished = true);
            return true;
        }
        Manager.Log(
            $"[AssetBundles.WWW.UpdateLoadOrDownload] download needs. url={_url}, hash={hash}, version={ServerConfig.Version}"
        );
        Send(WithVersion(_url, assetHash));
        state = State.Downloading;
        return true;
    }

    void Send(string address)
    {
        Dispose();
        file = savePath == "" ? null : new FileDownloadHandler(savePath, notesHash: !hash.IsZero);
        www = new WebRequest("GET", address) { Handler = file }.Send();
        time = 0;
        tries++;
    }

    bool OpenBundle()
    {
        assetBundleRequest = Package.OpenInBackground(savePath);
        state = State.Loading;
        return true;
    }

    bool UpdateDownload()
    {
        if (www == null)
            return Fail(AssetBundleError.DownloadFailed, "www == null");
        if (!www.IsDone)
        {
            time += Clock.UnscaledDelta;
            if (www.Progress != prevProgress)
            {
                prevProgress = www.Progress;
                time = 0;
            }
            return time <= NetworkManager.TimeoutSecFirst
                || TryAgain()
                || Fail(AssetBundleError.DownloadFailed, $"timeout url={www.Url} progress={prevProgress}");
        }
        if (file is { IsDiskFull: true })
            return Fail(AssetBundleError.FileSaveFailed, "disk full");
        if (www.IsNetworkError && TryAgain())
            return true;
        if (www.Error != "")
            return Fail(AssetBundleError.DownloadFailed, $"www.error={www.Error} url={www.Url}");
        Manager.Log($"[AssetBundles.WWW.UpdateDownload] www.isDone = {www.Url}\nresponseCode={www.Status}");
        if (www.Status / 100 != 2)
            return Fail(AssetBundleError.DownloadFailed);
        return file is { } whole && !whole.Install() && Fail(AssetBundleError.FileSaveFailed, "disk full");
    }

    /// <summary>What broke off or stands still is asked for again at once. Nobody waits for a server that is away.</summary>
    bool TryAgain()
    {
        if (tries == MostTries || www!.Unreached != Unreached.No)
            return false;
        Send(www.Url);
        return true;
    }

    /// <summary>Always false: the transfer has ended. A request that stands still would keep one of the few places for ever.</summary>
    bool Fail(AssetBundleError error, string line = "")
    {
        Error = error;
        Dispose();
        if (line != "")
            Manager.Log("[AssetBundles.WWW.UpdateDownload] " + line);
        return false;
    }
}
