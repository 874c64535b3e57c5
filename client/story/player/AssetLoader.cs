/*
 * Turns story identifiers into bundle names and starts loading one asset from the bundle. The
 * script, background, sound and plane loaders all end in LoadAsset, while stills go through
 * StillUtil. The returned operation has to be waited for before its asset is read, as
 * Main.WithClip does. LoadBgPlane looks into a background bundle that is already loaded, so LoadBg
 * has to be finished first.
 */
namespace KITRA.Adv;

using KITRA.Util.Still;
using Bundles = AssetBundles.Manager;
using Names = KITRA.AssetBundle.Utility;

/// <summary>Fetches what one play needs, ahead of the row being played.</summary>
public sealed partial class AssetLoader
{
    public AssetBundles.Operation LoadAsset(string bundleName, string assetName, Type type, string tag = Manager.AssetTag) =>
        Bundles.LoadAsset(bundleName, assetName, type, tag, Bundles.IsExistFile(bundleName));

    public AssetBundles.Operation LoadScript(string scenarioCode) =>
        LoadAsset(Names.GetScriptAssetBundleName(scenarioCode), scenarioCode, typeof(ScriptData));

    public AssetBundles.Operation LoadBg(string bgId) => LoadAsset(Names.GetBgAssetBundleName(bgId), bgId, typeof(Texture));

    /// <summary>One of the planes that a background is cut into; null if the loaded background has none.</summary>
    public AssetBundles.Operation? LoadBgPlane(string bgId, string plane)
    {
        var bundle = Names.GetBgAssetBundleName(bgId);
        var name = $"{bgId}/{plane}";
        // The sprite is looked up first, so a bundle that is not loaded or lacks the plane gives
        // null and starts no load. For bgId "b1" and plane "p" the name is "b1/p".
        return Bundles.GetLoadedAssetbundle(bundle)?.Has(name, AssetKind.Sprite) == true
            ? LoadAsset(bundle, name, typeof(Sprite))
            : null;
    }

    public AssetBundles.Operation LoadBgm(string soundId) =>
        LoadAsset(Names.GetBgmAssetBundleName(soundId), soundId, typeof(AudioClip));

    public AssetBundles.Operation LoadSe(string soundId) =>
        LoadAsset(Names.GetSeAssetBundleName(soundId), soundId, typeof(AudioClip));

    public AssetBundles.Operation LoadVoice(string soundId) =>
        LoadAsset(Names.GetVoiceAssetBundleName(soundId), soundId, typeof(AudioClip));

    public void UnloadBg(string bgId) => Bundles.UnloadAsset(Names.GetBgAssetBundleName(bgId), false);

    public IEnumerator LoadStill(string cardCode, int imageNo, StillObjL? stillObj, ImageStillObjL? imageStillObj) =>
        StillUtil.LoadStillDataCharaAndBGL(cardCode, stillObj, imageStillObj, imageNo, Manager.AssetTag, false, false, true);

    public void UnloadStill(string assetName)
    {
        var (cardCode, imageNo) = SplitStillName(assetName);
        StillUtil.UnloadStillData(cardCode, imageNo);
    }

    /// <summary>Card codes hold underscores themselves, so the image number follows the last one.</summary>
    public static (string CardCode, int ImageNo) SplitStillName(string assetName)
    {
        var at = assetName.LastIndexOf('_');
        // "a_b_3" gives ("a_b", 3). A tail that is no integer gives 0, as "a_b" gives ("a", 0),
        // and a name without an underscore gives ("", 0).
        return at < 0 ? ("", 0) : (assetName[..at], int.TryParse(assetName[(at + 1)..], out var number) ? number : 0);
    }
}
