namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>The shops and all that was ever seen in them.</summary>
public static class ShopDataManager
{
    static readonly EntryList<ShopData> shops = new(x => x.ShopId);
    static readonly EntryList<LineupData> lineups = new(x => x.LineupId);

    /// <summary>When the first offer of the list ends, and others may begin.</summary>
    public static DateTime NextClose { get; private set; } = DateTime.MaxValue;

    public static bool IsOutdated => GameTimer.Now >= NextClose;

    /// <summary>What an answer does not name stays.</summary>
    public static void Set(Shop? shop)
    {
        foreach (var row in shop?.list ?? [])
        {
            shops.Take(row.id, row);
            Set(row);
        }
        if (shop?.list is { } list)
            NextClose = list.SelectMany(x => x.lineup)
                .Where(x => x.close != "")
                .Select(x => x.Close)
                .DefaultIfEmpty(DateTime.MaxValue)
                .Min();
    }

    public static void Set(Shop.List shop)
    {
        foreach (var row in shop.lineup)
            lineups.Take(row.id, row);
    }

    public static void Reset()
    {
        shops.Clear();
        lineups.Clear();
        NextClose = DateTime.MaxValue;
    }

    public static bool IsExistShop => shops.Count > 0;

    public static ShopData? Get(int shopId) => shops.Get(shopId);

    public static LineupData? GetLineup(int lineupId) => lineups.Get(lineupId);

    public static LineupData? GetLineupByProduct(string productId) => lineups.Find(x => x.Data?.product_id == productId);

    public static List<ShopData> GetByShopType(int shopType) => shops.FindAll(x => x.ShopType == shopType);

    /// <summary>For the badge of the shop app. Subscriptions and surprise sales have their own ways to be seen.</summary>
    public static bool IsExistNewLineup() =>
        shops.Any(shop =>
            (ShopType)shop.ShopType is not (ShopType.Vip or ShopType.GuerillaSale)
            && shop.Data!.lineup.Any(x => x.IsNew() && x.IsDisplay() && !x.IsCloseTimeOver() && !x.IsLimitedBuyCount())
        );

    public static int GetSubscriptionFreeStatus() =>
        shops.Find(x => x.ShopType == (int)ShopType.Vip)?.Data?.subscription_free_status ?? (int)SubscriptionFreeStatus.After;

    /// <summary>For how long a subscription would be free at first.</summary>
    public static int GetTrialDays() =>
        shops.Find(x => x.ShopType == (int)ShopType.Vip)?.Data
            is { subscription_free_status: (int)SubscriptionFreeStatus.Before } shop
            ? shop.subscription_free_days
            : 0;

    /// <summary>One shop.</summary>
    public sealed class ShopData : Entry<Shop.List>
    {
        public int ShopId => Data?.id ?? -1;
        public int ShopType => Data?.shop_type ?? -1;
        public int SortNo => Data?.sort_no ?? -1;
        public MasterShop.List? MasterData => ResponseCache.MetaGetData?.GetShopMaster(ShopId);
    }

    /// <summary>One product.</summary>
    public sealed class LineupData : Entry<Shop.List.Lineup>
    {
        public int LineupId => Data?.id ?? -1;
        public bool IsOnGoing => Data?.IsOnGoing() ?? false;
        public bool IsPurchase => Data?.IsPurchase() ?? false;
        public MasterShop.List.Lineup? MasterData => ResponseCache.MetaGetData?.GetLineupMaster(LineupId);
    }
}
