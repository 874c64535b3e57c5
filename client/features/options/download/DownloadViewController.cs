namespace KITRA.Option;

using AssetBundles;
using global::System.Collections;
using global::System.Diagnostics;
using KITRA.Common.Loading;
using KITRA.Modal;
using TextButton = UI.TextButton;

/// <summary>Fetches in one go the content that is not on the device yet.</summary>
public sealed class DownloadViewController : ViewBase
{
    const float Megabyte = 1024 * 1024;
    const double QueueSliceSeconds = 1.0 / 30;

    /// <summary>These are only fetched when a screen needs them.</summary>
    static readonly string[] LeftOut = ["card/", "cardstory/", "battle/cutin/card", "collection/bg", "still"];

    public required Text textSize,
        textNoData;
    public required TextButton buttonOk;
    string[] downloadAssetbundleNames = [];
    AssetBundleError currentDownloadError;
    bool isStopped;

    public override string ViewTitleLocalizeLabel => "OPTION_DOWNLOAD_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        textSize.Node.Active = false;
        textNoData.Node.Active = false;
        buttonOk.Init(LocalizeManager.Get("OPTION_DOWNLOAD_BUTTON"), OnDownload);
        buttonOk.IsEnable = false;
        StartRoutine(CalcSize());
    }

    static bool IsOffered(string name) =>
        !LeftOut.Any(prefix => name.StartsWith(prefix, StringComparison.Ordinal))
        && (!AssetPathManager.IsValid || !string.IsNullOrEmpty(AssetPathManager.GetHash(AssetTypeId.AssetBundle, name, false)));

    IEnumerator CalcSize()
    {
        LoadingManager.SetSimpleLoading(true);
        var hasPaths = false;
        AssetPathManager.Request(() => hasPaths = true);
        yield return Wait.Until(() => hasPaths);
        if (Manager.AllDatas is { } all)
        {
            var offered = all.Where(entry => IsOffered(entry.assetbundleName)).ToArray();
            var missing = Background.Run(() => CalcThread(offered));
            yield return missing;
            var entries = missing.Result ?? offered;
            downloadAssetbundleNames = [.. entries.Select(entry => entry.assetbundleName)];
            var size = entries.Sum(entry => (long)entry.fileSize);
            textSize.Value = LocalizeManager.Format("OPTION_DOWNLOAD_SIZE", size / Megabyte);
            textSize.Node.Active = size > 0;
            textNoData.Node.Active = size == 0;
            buttonOk.IsEnable = size > 0;
        }
        LoadingManager.SetSimpleLoading(false);
    }

    /// <summary>The packages that are missing. It asks the disk about each, so it runs on a worker.</summary>
    static AssetBundleManifest.Data[] CalcThread(AssetBundleManifest.Data[] offered) =>
        [.. offered.Where(entry => Manager.IsNeedDownloadThreadSafe(entry.assetbundleName))];

    void OnDownload() => StartRoutine(DownloadAssets());

    IEnumerator DownloadAssets()
    {
        if (Templates.Load<DownloadProgress>(DownloadProgress.Template) is not { } progress)
            yield break;
        isStopped = false;
        progress.OnClose = () => isStopped = true;
        while (!isStopped)
        {
            yield return DownloadCore(progress);
            Manager.ResetQueue();
            if (currentDownloadError == AssetBundleError.None)
                break;
            yield return AskToRetry(progress);
        }
        progress.Node.Destroy();
        yield return CalcSize();
    }

    // The overlay lies above dialogs, so the dialog has its own way out of a lasting failure.
    IEnumerator AskToRetry(DownloadProgress progress)
    {
        progress.Node.Active = false;
        var reason = currentDownloadError == AssetBundleError.FileSaveFailed ? "NETWORK_00002" : "NETWORK_00003";
        var dialog = ModalManager.Open2Button(
            Size.S,
            "",
            LocalizeManager.Get(reason),
            LocalizeManager.Get("OPTION_DOWNLOADING_CLOSE"),
            progress.OnClose,
            LocalizeManager.Get("NETWORK_00004"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
        progress.Node.Active = !isStopped;
    }

    IEnumerator DownloadCore(DownloadProgress progress)
    {
        currentDownloadError = AssetBundleError.None;
        progress.SetProgress(0);
        Manager.ResetQueue();
        List<AssetBundles.Operation> downloads = [];
        var slice = Stopwatch.StartNew();
        foreach (var name in downloadAssetbundleNames.TakeWhile(_ => !isStopped))
        {
            downloads.Add(Manager.DownloadAsset(name));
            if (slice.Elapsed.TotalSeconds < QueueSliceSeconds)
                continue;
            yield return null;
            slice.Restart();
        }
        foreach (var (index, download) in downloads.Index())
        {
            while (download.MoveNext() && !isStopped)
                yield return null;
            if (isStopped)
                yield break;
            currentDownloadError = download.Error;
            if (currentDownloadError != AssetBundleError.None)
                yield break;
            progress.SetProgress((index + 1f) / downloads.Count);
        }
    }
}
