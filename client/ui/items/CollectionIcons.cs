namespace KITRA.Common.Item;

using KITRA.SceneZevevida.UI;

/// <summary>The pictures that stand for collection rewards.</summary>
public static class CollectionIcons
{
    /// <summary>The plain icon of a kind; null for kinds that have only pictures of their own.</summary>
    public static string? PathOf(CollectionType type) =>
        type switch
        {
            CollectionType.Phone => "IconItem/icon_item_222001",
            CollectionType.Chat => "IconItem/icon_item_223001",
            CollectionType.Voice => "IconItem/icon_item_221001",
            CollectionType.Image => "IconItem/icon_item_231001",
            CollectionType.Bgm => "IconItem/icon_item_251001",
            CollectionType.Icon => "IconItem/icon_item_224001",
            CollectionType.Still => "IconItem/icon_item_232001",
            _ => null,
        };

    /// <summary>Its title. What bears the name of the card it was taken from also says what it is.</summary>
    public static string? TitleOf(int collectionId)
    {
        if (ResponseCache.GetMasterCollection(collectionId) is not { } collection)
            return null;
        var kind = (CollectionType)collection.collection_type switch
        {
            CollectionType.Icon => "COLLECTION_ICON_TITLE",
            CollectionType.Movie => "COLLECTION_MOVIE_TITLE",
            CollectionType.MovieStill => "COLLECTION_MOVIE_STILL_TITLE",
            CollectionType.Still => "COLLECTION_STILL_TITLE",
            _ => null,
        };
        return kind == null ? collection.title : LocalizeManager.Format(kind, collection.title);
    }

    /// <summary>The small picture of a backdrop or a still.</summary>
    public static IEnumerator LoadWallpaper(string collectionCode, Action<Texture?> onFinished) =>
        new CollectionPicture(AssetBundle.Utility.GetZevevidaBgAssetBundleName, collectionCode).Load(collectionCode, onFinished);
}

/// <summary>A costume's picture on top of an item icon.</summary>
public sealed class ItemCostumesUI : UIBase
{
    public required RawPicture imageCostume;
    public required Node imageCostumeDefault;

    public void Init(int collectionId)
    {
        var request = PictureRequest.Begin(imageCostume, imageCostumeDefault);
        if (ResponseCache.MetaGetData?.GetCollection(collectionId) is { } collection && collection.GetCharaId() > 0)
            CostumeIconLoader.Load(collection, collection.GetCharaId(), texture => request.Show(texture), "");
    }
}
