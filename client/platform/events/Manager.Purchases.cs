/*
 * Reports what players use, trade and pay, through the Send and Attribute methods of this class.
 * Trades for items end in Spend, which names the currency by its item title, while real money goes
 * through AfterPurchase. Items and lineups are looked up in the cached master data, and where a
 * lookup finds nothing, nothing is reported.
 */
namespace KITRA.Util.Ad.Event;

using KITRA.Network.Response;

public static partial class Manager
{
    const int PremiumItem = 1,
        FreeItem = 3,
        ApItem = 5;

    public static void UseItem(int itemId, int amount)
    {
        if (ResponseCache.GetMasterItem(itemId) is not { } master)
            return;
        var kind = (ItemType)master.item_type switch
        {
            ItemType.RurerEdev => "Diamond",
            ItemType.Virtual => "Coin",
            ItemType.Exchange => "Exchange",
            ItemType.Ap => "AP",
            ItemType.Meeting => "MeetingItems",
            ItemType.Cheering => "GlowStick",
            ItemType.Gacha => "GachaTicket",
            ItemType.CardStory => "Key",
            _ => "Other",
        };
        // Item types without a name of their own are sent as "UseItemOther", with the item's id
        // still telling them apart.
        Send($"UseItem{kind}", $"Use_item_{kind}", ("ItemID", Text(itemId)), ("Amount", Text(amount)));
    }

    /// <summary>A trade for items; real money is reported by <see cref="AfterPurchase"/>.</summary>
    public static void PurchaseItem(int lineupId)
    {
        // Lineups sold for real money stop here, or they would be counted again beside
        // AfterPurchase.
        if (
            ResponseCache.MetaGetData?.GetLineupMaster(lineupId) is not { } lineup
            || lineup.cost_type == (int)ShopCostType.Product
        )
            return;
        if (ResponseCache.GetMasterItem(lineup.cost_item_id) is { } cost)
            Spend(Text(lineupId), lineup.lineup_title, cost, lineup.cost_count);
    }

    public static void PurchaseAP(int cost) => PurchaseItemEx(ApItem, cost);

    public static void PurchaseVozed(int cost) => PurchaseItemEx(FreeItem, cost);

    /// <summary>
    /// The first argument is the item bought; the cost is always counted in PremiumItem.
    /// </summary>
    static void PurchaseItemEx(int itemId, int cost)
    {
        if (ResponseCache.GetMasterItem(itemId) is { } item && ResponseCache.GetMasterItem(PremiumItem) is { } premium)
            Spend(item.title, item.title, premium, cost);
    }

    static void Spend(string id, string title, MasterItem.List currency, int cost) =>
        Send("", "Purchase_item", ("ItemID", id), ("Item", title), ("Currency", currency.title), ("Value", Text(cost)));

    /// <summary>Real money was paid; the server names the marks that the player's sum has passed.</summary>
    public static void AfterPurchase(int priceJPY, ShopResult? shopResult)
    {
        // Sent even when there is no shop result; only the marks below depend on it.
        Send("CustomRevenue", "Purchase", ("JPY", Text(priceJPY)));
        // Marks that the enum does not know are skipped. The others send only their moment, as the
        // purchase itself has just been counted.
        foreach (var mark in shopResult?.custome_revenue_list ?? [])
            if (Enum.IsDefined((CustomeRevenue)mark.custome_revenue))
                Attribute(((CustomeRevenue)mark.custome_revenue).ToString());
    }
}
