namespace KITRA.Common;

using VemraUtil.Scene;
using Names = KITRA.AssetBundle.Utility;

/// <summary>Loads a player's profile icon.</summary>
public static class UserIconLoader
{
    public enum IconType
    {
        Small,
        Large,
    }

    const string baseFileName = "icon";

    static CollectionPicture Of(IconType type) =>
        new(Names.GetUserIconAssetBundleName, type == IconType.Large ? baseFileName + "L" : baseFileName);

    public static IEnumerator Load(IconType iconType, string iconCode, Action<Texture?>? onFinished) =>
        Of(iconType).Load(iconCode, onFinished);

    /// <summary>Never calls back for an unknown collection.</summary>
    public static void Load(IconType iconType, int collectionId, Action<Texture?>? onFinished) =>
        Of(iconType).Load(collectionId, onFinished);

    public static void Load(IconType iconType, int collectionId, RawPicture? image, Node? goDefault, Action? onFinished = null) =>
        Of(iconType).Load(collectionId, image, goDefault, onFinished);

    public static void Cancel(int collectionId) => Of(IconType.Small).Cancel(collectionId);
}

/// <summary>Loads the frame around a player's profile icon.</summary>
public static class UserIconFrameLoader
{
    public enum IconType
    {
        Small,
        Large,
        Item,
    }

    const string baseFileName = "frame";

    static CollectionPicture Of(IconType type) =>
        new(
            Names.GetUserIconFrameAssetBundleName,
            type switch
            {
                IconType.Large => baseFileName + "_L",
                IconType.Item => baseFileName + "_item",
                _ => baseFileName,
            }
        );

    public static IEnumerator Load(IconType iconType, string iconCode, Action<Texture?>? onFinished) =>
        Of(iconType).Load(iconCode, onFinished);

    /// <summary>Never calls back for an unknown collection.</summary>
    public static void Load(IconType iconType, int collectionId, Action<Texture?>? onFinished) =>
        Of(iconType).Load(collectionId, onFinished);

    public static void Load(IconType iconType, int collectionId, RawPicture? image, Node? goDefault, Action? onFinished = null)
    {
        BehaviourBase.SetActive(image, false);
        Of(iconType).Load(collectionId, image, goDefault, onFinished);
    }

    public static void Cancel(int collectionId) => Of(IconType.Small).Cancel(collectionId);
}

/// <summary>A picture in the bundle that is named after a collection's code.</summary>
readonly record struct CollectionPicture(Func<string, string> BundleOf, string Asset)
{
    public IEnumerator Load(string code, Action<Texture?>? onFinished)
    {
        var load = AssetBundles.Manager.LoadAsset(BundleOf(code), Asset, null, "");
        yield return load;
        onFinished?.Invoke(load.GetAsset<Texture>());
    }

    public void Load(int collectionId, Action<Texture?>? onFinished)
    {
        if (CodeOf(collectionId) is { } code)
            SceneManager.StartCoroutineByInstance(Load(code, onFinished));
    }

    public void Load(int collectionId, RawPicture? image, Node? placeholder, Action? onFinished)
    {
        var request = PictureRequest.Begin(image, placeholder);
        Load(collectionId, texture =>
        {
            request.Show(texture);
            onFinished?.Invoke();
        });
    }

    public void Cancel(int collectionId)
    {
        if (CodeOf(collectionId) is { } code)
            AssetBundles.Manager.ClearQueue(BundleOf(code));
    }

    static string? CodeOf(int collectionId) => ResponseCache.MetaGetData?.GetCollection(collectionId)?.collection_code;
}
