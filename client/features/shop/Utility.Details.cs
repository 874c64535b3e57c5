/*
 * Chooses the detail dialog of a lineup by testing its kind in a fixed order: set, collection
 * reward, then the first reward item as card parts or as a plain item.
 */
namespace KITRA.Shop;

using KITRA.Modal;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

// What a lineup gives: its pictures and its detail dialog.
public static partial class Utility
{
    public static void OpenItemDetailByLineup(MasterLineup? lineupMaster)
    {
        if (lineupMaster == null)
            return;
        // This test reads the fetched shop list, not the master row, so a lineup missing from that
        // list falls through to the cases below.
        if (FindLineup(lineupMaster.lineup_id)?.IsSet() == true)
            ModalManager.OpenItemDetailByLineup(lineupMaster, false);
        else if (lineupMaster.IsCollectionReward())
        {
            var collection = ResponseCache.GetMasterCollection(lineupMaster.reward_collection[0].collection_id);
            // The flag is false only for a costume; a collection that is not found gives true.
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
