namespace AssetBundles;

using System.Text.RegularExpressions;

public sealed partial class Manager
{
    /// <summary>An open bundle and the tag it was first asked for under.</summary>
    sealed record LoadedAssetData(string Tag, Package Asset);

    readonly Dictionary<string, LoadedAssetData> loadedAssetBundles = [];
    bool bAssetDeleting;

    internal static bool IsLoaded(string name) => Instance.loadedAssetBundles.ContainsKey(name);

    /// <summary>The open bundle, if all that it needs is loaded too.</summary>
    public static Package? GetLoadedAssetbundle(string name) =>
        (Instance.assetBundleManifest?.GetAllDependencies(name) ?? []).All(IsLoaded)
            ? Instance.loadedAssetBundles.GetValueOrDefault(name)?.Asset
            : null;

    public static void UnloadAsset(string assetbundleName, bool bUnloadAllLoadedObjects)
    {
        // Screens call this as they are destroyed, which must not make a new manager after the last one has gone.
        if (!_instance.Exists())
            return;
        if (Instance.loadedAssetBundles.Remove(assetbundleName, out var data))
            data.Asset.Unload(bUnloadAllLoadedObjects);
    }

    /// <summary>Releases the bundles of a screen; what was taken from them stays usable.</summary>
    public static void UnloadAssetByTag(string tag) => Unload(x => x.Tag == tag, false);

    public static void UnloadAssetByTagWithout(string tag) => Unload(x => x.Tag != tag, false);

    public static void UnloadAssetAll(bool bUnloadAllLoadedObjects) => Unload(_ => true, bUnloadAllLoadedObjects);

    static void Unload(Predicate<LoadedAssetData> which, bool bUnloadAllLoadedObjects)
    {
        // Screens release their bundles while the game shuts down: that must not make a new manager.
        if (!_instance.Exists())
            return;
        foreach (var (name, data) in Instance.loadedAssetBundles.ToArray())
            if (which(data))
                UnloadAsset(name, bUnloadAllLoadedObjects);
    }

    /// <summary>Deletes the kept files but those whose path matches one of the patterns.</summary>
    public static IEnumerator DeleteCache(string[]? excludes = null)
    {
        var manager = Instance;
        if (manager.bAssetDeleting)
            yield break;
        manager.bAssetDeleting = true;
        try
        {
            yield return DeleteFiles(AssetSavePath, excludes);
        }
        finally
        {
            manager.bAssetDeleting = false;
        }
    }

    /// <summary>On a worker. A file that cannot be deleted is left and stops nothing; one that is being written stays.</summary>
    internal static BackgroundWork DeleteFiles(string folder, string[]? excludes = null) =>
        Background.Run(() =>
        {
            if (!Directory.Exists(folder))
                return;
            foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
                if (!file.EndsWith(Files.Unfinished) && excludes?.Any(pattern => Regex.IsMatch(file, pattern)) != true)
                    Files.Delete(file);
        });
}
