namespace KITRA.SceneTouch.UI.ItemMenu;

using Lineup = KITRA.Network.Response.Shop.List.Lineup;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

/// <summary>Something for a visit that the shop sells right now.</summary>
public sealed record ShopOffer(Lineup Lineup, MasterLineup Master, ReactionItemType Type)
{
    /// <summary>By the last shop list; none if there is no list yet.</summary>
    public static IEnumerable<ShopOffer> All() =>
        from master in ResponseCache.MetaGetData?.GetTradeLineupsByItemType((int)ItemType.Meeting, false) ?? []
        let item = ResponseCache.MetaGetData?.GetReactionItem(master.reward_item[0].item_id)
        let lineup = ResponseCache.ShopGetList?.GetLineup(master.lineup_id, true)
        where item != null && lineup != null
        select new ShopOffer(lineup, master, (ReactionItemType)item.type);
}
