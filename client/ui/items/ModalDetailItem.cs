namespace KITRA.Modal;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Network.Response;

/// <summary>Explains one item, one thing on sale or one collection reward.</summary>
public sealed class ModalDetailItem : ClosableModal
{
    public required Text textItemName,
        textSentence,
        textOwned;
    public required RawPicture imageItemIcon;
    public required Node imageItemIconDefault;
    public required ItemSUI itemS;

    public void Init(ItemDataManager.ItemData? itemData)
    {
        if (itemData?.MasterData is not { } master)
            return;
        ShowTexts(master.title, master.detail);
        textOwned.Value = LocalizeManager.Format("ITEM_HAVE_TEXT", ItemDataManager.HeldCount(itemData.ItemId));
        textOwned.Node.Active = true;
        PictureRequest.Load(master.ItemIconPath, imageItemIcon, imageItemIconDefault);
    }

    public void InitByLineup(MasterShop.List.Lineup? lineup)
    {
        if (lineup == null)
            return;
        ShowTexts(lineup.lineup_title, lineup.detail);
        if (lineup.IsCollectionReward())
            ShowCollection(lineup.reward_collection[0].collection_id);
        else if (lineup.GetProductImagePath(false) is { Length: > 0 } path)
            PictureRequest.Load(path, imageItemIcon, imageItemIconDefault);
    }

    public void InitByCollection(MasterCollection.List? collection)
    {
        if (collection == null)
            return;
        ShowTexts(collection.title, "");
        ShowCollection(collection.collection_id);
    }

    void ShowTexts(string name, string sentence)
    {
        textItemName.Value = name;
        textSentence.Value = sentence;
        textSentence.Node.Active = sentence != "";
    }

    void ShowCollection(int collectionId)
    {
        if (!itemS.Exists())
            return;
        imageItemIconDefault.Active = false;
        itemS.Node.Active = true;
        itemS.IsEnableViewItemInfo = false;
        itemS.Init(collectionId);
    }
}

public sealed partial class ModalManager
{
    const string ItemDetailPath = "Modal/Modal_Details_Item",
        CollectionDetailPath = "Modal/Modal_Details_Item_2";

    public static ModalDetailItem? OpenItemDetail(ItemDataManager.ItemData? itemData) =>
        Open<ModalDetailItem>(ItemDetailPath, prepare: dialog => dialog.Init(itemData));

    public static ModalDetailItem? OpenCollectionDetail(MasterCollection.List? collection) =>
        Open<ModalDetailItem>(CollectionDetailPath, prepare: dialog => dialog.InitByCollection(collection));

    public static ModalDetailItem? OpenItemDetailByLineup(MasterShop.List.Lineup? masterLineup, bool bCollection = false) =>
        Open<ModalDetailItem>(bCollection ? CollectionDetailPath : ItemDetailPath, prepare: dialog =>
            dialog.InitByLineup(masterLineup)
        );
}
