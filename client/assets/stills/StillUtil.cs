namespace KITRA.Util.Still;

using Bundles = AssetBundles.Manager;
using Names = KITRA.AssetBundle.Utility;

/// <summary>Shows the large picture of a card: a person before a place, living or flat as the player has set it.</summary>
public static partial class StillUtil
{
    public enum StillKind
    {
        Chara,
        BGS,
        BGL,
        ImageChara,
        ImageBGL,
    }

    static readonly string[] assetNameFormats =
    [
        "still_{0}_{1}_chara_SkeletonData",
        "still_{0}_{1}_BGS_SkeletonData",
        "still_{0}_{1}_BGL_SkeletonData",
        "still_{0}_{1}_chara_image",
        "still_{0}_{1}_BGL_image",
    ];

    /// <summary>Loads what the player has chosen, or the living one in any case, and shows that object alone if asked.</summary>
    public static IEnumerator LoadStillDataCharaAndBGL(
        string cardCode,
        StillObjL? stillObj,
        ImageStillObjL? imageStill,
        int imageNo,
        string tag,
        bool bAnimation,
        bool bActive,
        bool bForceStill
    )
    {
        var isAnimated = SaveData.Instance.userData.IsStillOn || bForceStill;
        if (isAnimated)
            yield return LoadSkeletonDataCharaAndBGL(
                cardCode,
                stillObj?.StillChara,
                stillObj?.StillBG,
                imageNo,
                tag,
                bAnimation,
                null
            );
        else
            yield return LoadImageDataCharaAndBGL(cardCode, imageStill?.StillChara, imageStill?.StillBG, imageNo, tag, null);
        if (!bActive)
            yield break;
        BehaviourBase.SetActive(stillObj, isAnimated);
        BehaviourBase.SetActive(imageStill, !isAnimated);
    }

    /// <summary>Both move from then on, the person only if asked. Tells whether all of it was there.</summary>
    public static IEnumerator LoadSkeletonDataCharaAndBGL(
        string cardCode,
        AnimatedStill? chara,
        AnimatedStill? bg,
        int imageNo,
        string tag,
        bool bAnimation,
        Action<bool>? finished
    ) => LoadSkeletons(cardCode, chara, bg, StillKind.BGL, imageNo, tag, bAnimation, finished);

    public static IEnumerator LoadSkeletonDataCharaAndBGS(
        string cardCode,
        AnimatedStill? chara,
        AnimatedStill? bg,
        int imageNo,
        string tag,
        bool goDefault,
        Action<bool>? finished = null
    ) => LoadSkeletons(cardCode, chara, bg, StillKind.BGS, imageNo, tag, true, finished);

    static IEnumerator LoadSkeletons(
        string cardCode,
        AnimatedStill? chara,
        AnimatedStill? bg,
        StillKind place,
        int imageNo,
        string tag,
        bool bAnimation,
        Action<bool>? finished
    )
    {
        Package? bundle = null;
        yield return LoadStillAssetBundle(cardCode, imageNo, x => bundle = x, tag);
        StillData? person = null,
            scenery = null;
        if (bundle != null)
        {
            yield return LoadAsset<StillData>(bundle, StillKind.Chara, cardCode, imageNo, data => person = data);
            yield return LoadAsset<StillData>(bundle, place, cardCode, imageNo, data => scenery = data);
            // Both change in the same frame, or a person would stand in the last picture's place.
            Show(chara, person, bAnimation);
            Show(bg, scenery, true);
        }
        finished?.Invoke(person != null && scenery != null);
    }

    static void Show(AnimatedStill? view, StillData? data, bool moves)
    {
        if (data == null || !view.Exists())
            return;
        view.Load(data);
        if (moves)
            SetAnimation(view, AnimationKind.Wait, true);
    }

    public static IEnumerator LoadImageDataCharaAndBGL(
        string cardCode,
        RawPicture? chara,
        RawPicture? bg,
        int imageNo,
        string tag,
        Action<bool>? finished
    )
    {
        Package? bundle = null;
        yield return LoadStillAssetBundle(cardCode, imageNo, x => bundle = x, tag);
        if (bundle != null)
            yield return LoadImages(bundle, cardCode, chara, bg, imageNo, finished);
        else
            finished?.Invoke(false);
    }

    static IEnumerator LoadImages(
        Package bundle,
        string code,
        RawPicture? chara,
        RawPicture? bg,
        int imageNo,
        Action<bool>? finished
    )
    {
        var isWhole = true;
        yield return LoadImageData(bundle, StillKind.ImageChara, code, imageNo, chara, x => isWhole &= x);
        yield return LoadImageData(bundle, StillKind.ImageBGL, code, imageNo, bg, x => isWhole &= x);
        finished?.Invoke(isWhole);
    }

    // ---- single parts

    public static IEnumerator LoadStillAssetBundle(string cardCode, int imageNo, Action<Package?> onLoaded, string tag) =>
        LoadBundle(Names.GetStillAssetBundleName(cardCode, imageNo), onLoaded, tag);

    public static IEnumerator LoadStillAssetBundle(string collectionCode, Action<Package?> onLoaded, string tag) =>
        LoadBundle(Names.GetStillAssetBundleName(collectionCode), onLoaded, tag);

    static IEnumerator LoadBundle(string name, Action<Package?> onLoaded, string tag)
    {
        var load = Bundles.LoadAsset(name, "", null, tag);
        yield return load;
        onLoaded(load.Error == AssetBundles.AssetBundleError.None ? Bundles.GetLoadedAssetbundle(name) : null);
    }

    /// <summary>A missing picture leaves what is shown, or a stand-in where there was nothing.</summary>
    public static IEnumerator LoadImageData(
        Package bundle,
        StillKind kind,
        string cardCode,
        int imageNo,
        RawPicture? view,
        Action<bool>? finished
    ) => LoadAsset<Texture>(bundle, kind, cardCode, imageNo, texture =>
        {
            finished?.Invoke(texture != null);
            if (view.Exists())
                view.Texture = texture ?? view.Texture ?? Sprite.Missing.Texture;
        });

    public static IEnumerator LoadAsset<T>(Package bundle, StillKind kind, string cardCode, int imageNo, Action<T?> onLoaded)
        where T : class
    {
        var load = AssetBundles.BundleAssets.LoadAssetAsync(
            bundle,
            string.Format(assetNameFormats[(int)kind], cardCode, imageNo),
            typeof(T)
        );
        yield return load;
        onLoaded(load.Result as T);
    }

    /// <summary>What views show of it stays.</summary>
    public static void UnloadStillData(string cardCode, int imageNo) =>
        Bundles.UnloadAsset(Names.GetStillAssetBundleName(cardCode, imageNo), false);
}
