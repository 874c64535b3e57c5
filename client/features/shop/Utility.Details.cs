namespace KITRA.Shop;

using KITRA.Modal;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

// What a lineup gives: its pictures and its detail dialog.
public static partial class Utility
{
    /// <summary>The picture of a costume or a piece of music; for other collections the placeholder stays.</summary>
    public static void LoadCostumeImage(int collectionId, RawPicture? image, Node? imageDefault)
    {
        BehaviourBase.SetActive(imageDefault, true);
        var collection = ResponseCache.GetMasterCollection(collectionId);
        if (collection?.collection_type == (int)CollectionType.Bgm)
            LoadImage("IconItem/icon_item_251001", image, imageDefault, tag: kGeneralImageTag);
        else if (collection?.collection_type == (int)CollectionType.Costume && collection.GetCharaId() is > 0 and var charaId)
            SceneZevevida.UI.CostumeIconLoader.Load(
                collection,
                charaId,
                texture => ShowTexture(texture, image, imageDefault),
                kGeneralImageTag
            );
    }

    public static void OpenItemDetailByLineup(MasterLineup? lineupMaster)
    {
        if (lineupMaster == null)
            return;
        if (FindLineup(lineupMaster.lineup_id)?.IsSet() == true)
            ModalManager.OpenItemDetailByLineup(lineupMaster, false);
        else if (lineupMaster.IsCollectionReward())
        {
            var collection = ResponseCache.GetMasterCollection(lineupMaster.reward_collection[0].collection_id);
            ModalManager.OpenItemDetailByLineup(lineupMaster, collection?.collection_type != (int)CollectionType.Costume);
        }
        else if (lineupMaster.reward_item is not [var first, ..])
            return;
        else if (lineupMaster.IsCardPartsReward() && CardDataManager.GetCardFragmentByItemId(first.item_id) is { } fragment)
            ModalManager.OpenCardPartsDetail(fragment, null, true);
        else if (ItemDataManager.Get(first.item_id) is { } item)
            ModalManager.OpenItemDetail(item);
    }
}
