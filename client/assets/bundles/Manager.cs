namespace AssetBundles;

using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>The way to all content that is downloaded in bundles: fetches, keeps, opens and releases them.</summary>
public sealed partial class Manager : BehaviourBase
{
    static Manager? _instance;

    AssetBundleManifest? assetBundleManifest;

    public static Manager Instance
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            var node = Node.Create("AssetBundleManager");
            Scenes.Keep(node);
            _instance = node.Add<Manager>();
            return _instance;
        }
    }

    /// <summary>On while a story loads: its troubles are the hardest to reproduce.</summary>
    public static bool IsEnableCrashlyticsLog { get; set; }

    public static string AssetSavePath => Path.Combine(Files.Persistent, Crypt.MD5.Hash("assetbundle")) + "/";
    public static string ServerUrl => $"{ServerConfig.AssetUrl}{Utility.GetPlatformName()}/";

    // ---- manifest

    public static LoadManifestOperation DownloadManifest()
    {
        StartDownloadLoop();
        var name = Utility.GetPlatformName() + "_manifest";
        return new(new WWW(ServerUrl + name, KITRA.Data.AssetPathManager.GetHash(AssetTypeId.AssetBundle, name, false)));
    }

    public static void SetManifest(AssetBundleManifest? manifest) => Instance.assetBundleManifest = manifest;

    public static bool IsExistManifest() => Instance.assetBundleManifest != null;

    public static AssetBundleManifest.Data[]? AllDatas => Instance.assetBundleManifest?.GetAllAssetDatas();

    public static int GetAllSize() => (int)Math.Min(int.MaxValue, AllDatas?.Sum(x => (long)x.fileSize) ?? 0);

    // ---- loading

    /// <summary>
    /// Fetches the bundle if need be and loads one asset of it, or the bundle alone for an empty name. It stays loaded
    /// until its tag, or that of an earlier request, is released.
    /// </summary>
    public static Operation LoadAsset(string assetBundleName, string assetName, Type? type, string tag, bool bLoadOnly = false)
    {
        if (Instance.assetBundleManifest is not { } manifest)
            return new LoadOperationError(AssetBundleError.ManifestNotFound);
        StartDownloadLoop();
        return new LoadAssetOperation(assetBundleName, manifest.GetAllDependencies(assetBundleName), assetName, type, tag);
    }

    /// <summary>Brings a bundle and all that it needs into the cache.</summary>
    public static Operation DownloadAsset(string assetBundleName)
    {
        if (Instance.assetBundleManifest is not { } manifest)
        {
            Log("[AssetBundles.Manager.DownloadAsset] assetBundleManifest==null");
            return new LoadOperationError(AssetBundleError.ManifestNotFound);
        }
        StartDownloadLoop();
        var all = manifest.WithDependencies(assetBundleName);
        for (var i = all.Count - 1; i > 0; i--)
            Instance.QueueDownload(all[i]);
        return new DownloadOperation(Instance.QueueDownload(assetBundleName));
    }

    public static bool IsNeedDownload(string assetBundleName)
    {
        if (Instance.assetBundleManifest == null)
            return false;
        StartDownloadLoop();
        return IsNeedDownloadThreadSafe(assetBundleName);
    }

    /// <summary>For workers: starts nothing.</summary>
    public static bool IsNeedDownloadThreadSafe(string assetBundleName) =>
        _instance?.assetBundleManifest is { } manifest
        && manifest
            .WithDependencies(assetBundleName)
            .Any(name => WWW.IsNeedDownload(SavePath(name), manifest.GetAssetBundleHashString(name)));

    public static bool IsExistFile(string assetBundleName) => File.Exists(SavePath(assetBundleName));

    static string SavePath(string name) => PathInside(AssetSavePath, name);

    /// <summary>Where a download is kept; empty for a name that would lead out of the cache.</summary>
    internal static string PathInside(string cache, string name)
    {
        try
        {
            return Files.Inside(cache, name);
        }
        catch (IOException e)
        {
            Engine.Log.Once(e.Message);
            return "";
        }
    }

    public static void Log(string message)
    {
        if (IsEnableCrashlyticsLog)
            Hub.CrashlyticsLog(message);
    }
}
