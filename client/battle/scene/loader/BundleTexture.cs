namespace KITRA.SceneBattle.Loader;

using AssetBundles;

/// <summary>The step that all of the duel's picture loaders share.</summary>
static class BundleTexture
{
    /// <summary>Calls back only when the load succeeded.</summary>
    public static IEnumerator Load(string bundle, string assetName, Action<Texture?>? callback, string tag)
    {
        var load = Manager.LoadAsset(bundle, assetName, null, tag);
        yield return load;
        if (load.Error == AssetBundleError.None)
            callback?.Invoke(load.GetAsset<Texture>());
    }
}
