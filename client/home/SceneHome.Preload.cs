namespace KITRA.SceneHome;

using KITRA.Common;
using KITRA.Emote;
using Bundles = AssetBundles.Manager;
using Names = KITRA.AssetBundle.Utility;

// Reads ahead while the title rests. The server names room and costume only on arrival, so those of the last visit are the guess.
public sealed partial class SceneHome
{
    static readonly string[] preloadedTemplates = ["Home/Shade", "Home/Launcher", "Home/Icon_L", "Home/Icon_S", "Home/Person"];

    /// <summary>Only fills caches: it may be stopped at any point, and it downloads nothing.</summary>
    public static IEnumerator Preload()
    {
        yield return Scenes.Source?.Prepare((int)SceneId.SceneHome);
        foreach (var template in preloadedTemplates)
            yield return Templates.Prepare(template);

        var last = SaveData.Instance.userData;
        if (last.HomeImageCode != "")
            yield return PreloadBundle(Names.GetCollectionBgAssetBundleName(last.HomeImageCode), last.HomeImageCode);
        DressupSetManager.GetCostumePathByCostumeCode(last.HomeCostumeCode, out var charaId, out var costume);
        if (charaId == 0)
            yield break;
        yield return PreloadBundle(Names.GetHomeCsvAssetBundleName($"ch{charaId:000}"), "");
        yield return Loader.Preload(charaId, costume, LoadTagGenerator.TagNameHome);
    }

    static IEnumerator PreloadBundle(string bundle, string asset)
    {
        if (Bundles.IsNeedDownload(bundle) || !Bundles.IsExistFile(bundle))
            yield break;
        yield return Bundles.LoadAsset(bundle, "", null, LoadTagGenerator.TagNameHome);
        // A layered room has no picture of its own name.
        if (Bundles.GetLoadedAssetbundle(bundle)?.Has(asset, AssetKind.Texture) == true)
            yield return Bundles.LoadAsset(bundle, asset, null, LoadTagGenerator.TagNameHome);
    }

    /// <summary>Notes what the next start should preload. A still needs neither room nor costume.</summary>
    internal static void RememberForPreload(DressupSetManager.DressupSetData set)
    {
        var last = SaveData.Instance.userData;
        var image = set.MovieStillID > 0 ? "" : set.ImageCode;
        var costume = set.MovieStillID > 0 ? "" : set.CostumeCode;
        if (last.HomeImageCode == image && last.HomeCostumeCode == costume)
            return;
        last.HomeImageCode = image;
        last.HomeCostumeCode = costume;
        SaveData.Instance.SaveSoon();
    }
}
