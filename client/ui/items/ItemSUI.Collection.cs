namespace KITRA.Common.Item;

using KITRA.Network.Response;
using VemraUtil.Scene;

public sealed partial class ItemSUI
{
    public required IconChara iconChara;
    public required ItemCostumesUI costume;
    public required Node WallStill,
        buttonIconUser,
        goMarkMovie;
    public required RawPicture WallStillImage,
        imageIconUser;

    MasterCollection.List? collectionData;
    bool isHiddenAsUnknown;

    /// <summary>Shows a collection reward. The icon hides itself for an unknown one and for films.</summary>
    public void Init(int collectionId)
    {
        Clear();
        collectionData = ResponseCache.MetaGetData?.GetCollection(collectionId);
        if (collectionData != null && ShowCollection(collectionData))
        {
            nameText.Value = collectionData.title;
            return;
        }
        isHiddenAsUnknown = true;
        Node.Active = false;
    }

    bool ShowCollection(MasterCollection.List collection)
    {
        var type = (CollectionType)collection.collection_type;
        var id = collection.collection_id;
        if (CollectionIcons.PathOf(type) is { } path)
            PictureRequest.Load(path, image, imageIconDefaultObj);
        switch (type)
        {
            case CollectionType.Chat when collection.GetCharaId() < 1:
                iconChara.SetGroupChat();
                break;
            case CollectionType.Phone or CollectionType.Chat or CollectionType.Voice:
                iconChara.SetChara(type, collection.GetCharaId());
                break;
            case CollectionType.Costume:
                imageIconDefaultObj.Active = false;
                costume.Node.Active = true;
                costume.Init(id);
                break;
            case CollectionType.Image:
                LoadWallpaper(collection.collection_code);
                goMarkMovie.Active = ResponseCache.MetaGetData?.GetMasterHomeImage(id) is { IsMultiBg: true };
                break;
            case CollectionType.Still:
                LoadWallpaper(collection.collection_code);
                iconChara.SetChara(type, collection.GetCharaId());
                break;
            case CollectionType.Icon:
                UserIconLoader.Load(UserIconLoader.IconType.Small, id, Reveal(imageIconUser, buttonIconUser));
                break;
            case CollectionType.Frame:
                UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Item, id, image, imageIconDefaultObj);
                break;
            case not CollectionType.Bgm:
                return false;
        }
        return true;
    }

    void LoadWallpaper(string code) =>
        SceneManager.StartCoroutineByInstance(CollectionIcons.LoadWallpaper(code, Reveal(WallStillImage, WallStill)));

    /// <summary>A callback that puts a picture into a view and shows the group around it, in place of the plain icon.</summary>
    Action<Texture?> Reveal(RawPicture? view, Node? group)
    {
        var request = PictureRequest.Begin(view);
        return texture =>
        {
            if (!request.Show(texture))
                return;
            SetActive(group, true);
            pictureRoot.Active = false;
        };
    }

    void ClearCollection()
    {
        collectionData = null;
        PictureRequest.Begin(WallStillImage);
        PictureRequest.Begin(imageIconUser);
        WallStill.Active = false;
        buttonIconUser.Active = false;
        goMarkMovie.Active = false;
        iconChara.Node.Active = false;
        costume.Node.Active = false;
        pictureRoot.Active = true;
        if (isHiddenAsUnknown)
            Node.Active = true;
        isHiddenAsUnknown = false;
    }
}
