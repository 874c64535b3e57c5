/*
 * Downloads story assets one at a time from a queue, in a coroutine that Init starts. Loop hands
 * the first entry to WorkOn, which runs Fetch, reads the error from its outcome and either removes
 * the entry or leaves it in front for another attempt. Callers such as Download learn of the end
 * by watching the queue, not by a result. FinishLoop asks Loop to stop and waits on bDownloading,
 * which both WorkOn and Loop clear.
 */
namespace KITRA.Adv;

using KITRA.Modal;
using VemraUtil;
using Bundles = AssetBundles.Manager;
using Hub = KITRA.Util.Ad.Event.Manager;

public sealed partial class AssetLoader
{
    const int SilentRetries = 10;

    sealed record QueueData(AssetData asset, bool bCheckVersion);

    readonly List<QueueData> queue = [];
    Routine? coLoop;
    /// <summary>
    /// bDownloading holds from an entry's first attempt until it leaves the queue, so it stays set
    /// through retries and dialogs.
    /// </summary>
    bool bDownloading,
        bFinishLoopRequest;
    int retryCount;

    /// <summary>Starts the worker, which downloads the queue one by one.</summary>
    public void Init()
    {
        // A second worker would take the same first entry and share its retry count, so a running
        // one is kept.
        if (coLoop is not { IsRunning: true })
            coLoop = AdvCoroutineManager.StartCoroutineByInstance(Loop());
    }

    /// <param name="bCheckVersion">Any file of that name on the device counts as done.</param>
    public void AddQueue(AssetData data, bool bCheckVersion) => queue.Add(new(data, bCheckVersion));

    public bool IsExistQueue(AssetData data) => queue.Exists(entry => entry.asset == data);

    /// <summary>Queues an asset and waits until the worker is done with it.</summary>
    public IEnumerator Download(AssetData data)
    {
        AddQueue(data, false);
        // The wait also ends when the worker drops an unlisted asset, so its end does not prove
        // that the file exists. An asset queued twice is waited for until both entries are gone.
        yield return Wait.While(() => IsExistQueue(data));
    }

    /// <summary>Begins a transfer before its turn, so that the worker finds the file. If it fails, the worker tries again and tells.</summary>
    void FetchAhead(AssetData data)
    {
        if (!IsNeedUpdate(data))
            return;
        if (data.type == AssetData.AssetType.GeneralImage)
            GeneralImageManager.Download(data.name, null, null, false);
        else
            Bundles.DownloadAsset(data.name);
    }

    public bool IsNeedUpdate(AssetData data) =>
        data.type switch
        {
            AssetData.AssetType.GeneralImage => GeneralImageManager.IsNeedDownload(data.name),
            AssetData.AssetType.AssetBundle => Bundles.IsNeedDownload(data.name),
            _ => false,
        };

    /// <summary>Waits until the worker has stopped, which it does only between downloads.</summary>
    public IEnumerator FinishLoop()
    {
        bFinishLoopRequest = true;
        yield return Wait.While(() => bDownloading);
    }

    public void Destroy() => coLoop?.Stop();

    IEnumerator Loop()
    {
        try
        {
            // The request is looked at only here, so a running attempt is finished first, but a
            // failed entry is not retried once it is set.
            while (!bFinishLoopRequest)
                if (queue.Count == 0)
                    yield return null;
                else if (Internet.IsReachable(ServerConfig.AssetUrl))
                    yield return WorkOn(queue[0]);
                else
                {
                    Hub.CrashlyticsLog("[アセットロード] NetworkReachability.NotReachable");
                    yield return Tell("NETWORK_00003");
                    yield return null;
                }
        }
        finally
        {
            // Clearing the request lets a later Init run again; clearing bDownloading releases
            // FinishLoop when the last attempt failed and its entry is still queued.
            bFinishLoopRequest = false;
            bDownloading = false;
        }
    }

    IEnumerator WorkOn(QueueData head)
    {
        bDownloading = true;
        var fetch = Fetch(head);
        yield return fetch;
        var error = fetch.Result<AssetBundles.AssetBundleError>();
        var isDone = error == AssetBundles.AssetBundleError.None;
        // No retry will bring what the server does not list; the row that loads it then fails.
        if (isDone || !IsListed(head.asset))
        {
            if (!isDone)
                Log.Error($"the story needs \"{head.asset.name}\", which the content server does not have");
            queue.Remove(head);
            retryCount = 0;
            bDownloading = false;
            yield break;
        }
        var isDiskFull = error == AssetBundles.AssetBundleError.FileSaveFailed;
        // Attempts 1 to 10 fail silently and the 11th opens the dialog, after which the count
        // starts again from 0. A failed save is told at the first attempt.
        if (++retryCount > SilentRetries || isDiskFull)
        {
            Hub.CrashlyticsLog($"[アセットロード] ダウンロード失敗 name = {head.asset.name} error = {error}");
            retryCount = 0;
            yield return Tell(isDiskFull ? "NETWORK_00002" : "NETWORK_00003");
        }
        yield return null;
    }

    /// <summary>Its outcome is the error.</summary>
    static IEnumerator Fetch(QueueData entry)
    {
        var name = entry.asset.name;
        // An entry that neither branch below takes keeps None and so counts as done, as when
        // bCheckVersion is set and the file is there.
        var error = AssetBundles.AssetBundleError.None;
        if (
            entry.asset.type == AssetData.AssetType.GeneralImage
            && !(entry.bCheckVersion && GeneralImageManager.IsExistFile(name))
        )
        {
            var hasEnded = false;
            GeneralImageManager.Download(name, _ => hasEnded = true, failure => error = failure, false);
            yield return Wait.Until(() => hasEnded);
        }
        else if (entry.asset.type == AssetData.AssetType.AssetBundle && !(entry.bCheckVersion && Bundles.IsExistFile(name)))
        {
            var download = Bundles.DownloadAsset(name);
            yield return download;
            error = download.Error;
        }
        yield return new Outcome(error);
    }

    /// <summary>
    /// A null bundle list gives false, so a failed bundle is then dropped instead of retried.
    /// </summary>
    static bool IsListed(AssetData asset) =>
        asset.type == AssetData.AssetType.GeneralImage
            ? GeneralImageManager.IsListed(asset.name)
            : Bundles.AllDatas?.Any(bundle => bundle.assetbundleName == asset.name) == true;

    static IEnumerator Tell(string textKey)
    {
        var dialog = ModalManager.Open1ButtonM(
            LocalizeManager.Get("NETWORK_00001"),
            LocalizeManager.Get(textKey),
            LocalizeManager.Get("NETWORK_00004"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
    }
}
