namespace KITRA.SceneZevevida.UI;

using System.Numerics;
using AssetBundles;
using KITRA.Common.Effect;
using KITRA.Network.Response;
using KITRA.SceneZevevida.UI.BG;

/// <summary>Builds the picture behind a character from a collection id: a room, a pattern, a layered sky or a still.</summary>
public sealed class BackGroundManager : UIBase
{
    public const string PatternTexCode = "_pattern";
    public const int PatternBackGroundType = 3;
    const int StillBackGroundType = 2;
    public const float CrossFadeSeconds = .32f;

    /// <summary>By background type.</summary>
    static readonly string[] backgroundTemplates =
    [
        "Background/Plain",
        "Background/Room",
        "Background/Still",
        "Background/Pattern",
        "Background/Spectrum",
        "Background/Layers",
    ];

    /// <summary>By effect type, from 1.</summary>
    static readonly string[] effectTemplates = ["Background/Falling", "Background/Rising", "Background/Floating"];

    public required Node rootTransform;

    Node? bgObj,
        loading,
        fadingOut;
    string? shownBundle;
    int backGroundId = -1,
        builds;
    Action? againSetEffecrt;

    /// <summary>Whether it was built with the screen effects that the options can turn off.</summary>
    bool hasEffects;

    /// <summary>The last <see cref="Create"/> has ended, whatever came of it.</summary>
    public bool IsBgLoaded { get; private set; }

    /// <summary>Tints rooms; stills and patterns keep their own light.</summary>
    public Color Light
    {
        get;
        set
        {
            field = value;
            ApplyLight();
        }
    } = Color.White;

    void ApplyLight() => SetColor(bgObj?.Get<BlurOnBg>()?.IconBase, Light);

    /// <summary>The old background stays until the new one is loaded. Of two calls that overlap, the newer wins.</summary>
    /// <param name="bReload">Builds it anew even if it is the one shown, and without a cross-fade.</param>
    /// <param name="isCovered">Nobody sees the change, so that it needs no cross-fade.</param>
    public IEnumerator Create(int collection_id, bool bReload, bool isCovered = false)
    {
        var own = ++builds;
        IsBgLoaded = false;
        loading?.Destroy();
        if (bReload || !bgObj.Exists() || backGroundId != collection_id || hasEffects != SaveData.Instance.userData.IsEffect)
            yield return CreateProcOnProductionData(collection_id, fades: !bReload && !isCovered);
        IsBgLoaded |= own == builds;
    }

    IEnumerator CreateProcOnProductionData(int collection_id, bool fades)
    {
        var image = ResponseCache.GetMasterHomeImage(collection_id);
        var still = ResponseCache.GetMasterStill(collection_id);
        var type = still != null ? StillBackGroundType : image?.background_type ?? -1;
        if (
            ResponseCache.GetMasterCollection(collection_id) is not { } collection
            || !rootTransform.Exists()
            || backgroundTemplates.ElementAtOrDefault(type) is not { } path
            || Templates.Make(path, rootTransform) is not { } made
        )
        {
            bgObj?.Destroy();
            yield break;
        }

        loading = made;
        againSetEffecrt = null;
        hasEffects = SaveData.Instance.userData.IsEffect;
        made.Need<Group>().Alpha = 0;
        made.RemoveParticlesInChilren();
        if (made.Get<CustomBgBase>() is { } plain)
            yield return still != null ? CustomBgSetting(plain, still, collection) : CustomBgSetting(plain, image!, collection);
        made.Get<PatternBg>()?.SetAnim(image);
        if (made.Get<MultilayerBg>() is { } layers)
        {
            layers.Initialize();
            yield return layers.LoadQuestBgObjTexture(image, collection.collection_code);
        }
        if (!made.Exists())
            yield break;
        var pictureName = collection.collection_code + (type == PatternBackGroundType ? PatternTexCode : "");
        Replace(made, KITRA.AssetBundle.Utility.GetCollectionBgAssetBundleName(pictureName), fades && bgObj.Exists());
        backGroundId = collection_id;
    }

    /// <summary>Moves plain stills, whose person may stand behind a menu. Each keeps it for as long as it is seen.</summary>
    public void ShiftStills(Vector2 shift)
    {
        foreach (var place in (ReadOnlySpan<Node?>)[bgObj, fadingOut, loading])
            if (place.Exists() && place.Get<BlurOffBg>() != null)
                place.Shift = shift;
    }

    void Replace(Node made, string bundle, bool fades)
    {
        fadingOut?.Destroy();
        var old = bgObj;
        if (shownBundle != null && shownBundle != bundle)
            AssetBundles.Manager.UnloadAsset(shownBundle, false);
        fadingOut = old;
        shownBundle = bundle;
        bgObj = made;
        loading = null;
        ApplyLight();
        var group = made.Need<Group>();
        if (fades)
            Tween.Run(made, share => group.Alpha = share, CrossFadeSeconds).OnFinished(ReleaseOld);
        else
        {
            group.Alpha = 1;
            old?.Destroy();
        }
    }

    void ReleaseOld()
    {
        fadingOut?.Destroy();
        Assets.ReleaseUnused();
    }

    public IEnumerator CustomBgSetting(CustomBgBase bg, MasterHomeImage.List image, MasterCollection.List collection)
    {
        yield return LoadTextureProc(
            bg.IconBase,
            collection.collection_code,
            image.background_type == PatternBackGroundType,
            null
        );
        CreateEffect(image.effect_type, image.texture_image, bg.RootFx);
    }

    public IEnumerator CustomBgSetting(CustomBgBase bg, MasterStill.List still, MasterCollection.List collection) =>
        LoadTextureProc(bg.IconBase, collection.collection_code, false, null);

    public IEnumerator LoadTextureProc(RawPicture? image, string tex_name, bool is_pattern, Action? load_action)
    {
        var name = is_pattern ? tex_name + PatternTexCode : tex_name;
        return LoadInto(image, KITRA.AssetBundle.Utility.GetCollectionBgAssetBundleName(name), name, load_action);
    }

    static IEnumerator LoadInto(RawPicture? image, string bundle, string asset, Action? loaded)
    {
        var load = AssetBundles.Manager.LoadAsset(bundle, asset, null, "");
        yield return load;
        if (load.Error != AssetBundleError.None || load.GetAsset<Texture>() is not { } texture)
            yield break;
        SetTexture(image, texture);
        loaded?.Invoke();
    }

    public void CreateEffect(int effectType, string texture, Node? parent)
    {
        if (
            !parent.Exists()
            || !SaveData.Instance.userData.IsEffect
            || effectTemplates.ElementAtOrDefault(effectType - 1) is not { } path
        )
            return;
        if (Templates.Load<Particles>(path, parent) is not { } effect)
            return;
        SetActive(effect, false);
        EffectLoader.LoadTexture(effect, texture, () => SetActive(effect, true));
        againSetEffecrt = () => EffectLoader.LoadTexture(effect, texture, null);
    }

    /// <summary>Loads the effect's texture again, after the picture cache was emptied.</summary>
    public void AgainSetEffectTexture() => againSetEffecrt?.Invoke();
}
