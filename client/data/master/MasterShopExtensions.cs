namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterShopExtensions
{
    extension(MasterShop record)
    {
        public MasterShop.List.Lineup[] GetLineupByItemType(int itemType, bool isSet) =>
            [.. (record.list ?? []).SelectMany(x => x.GetTradeLineupByItemType(itemType, isSet) ?? [])];
    }

    extension(MasterShop.List row)
    {
        public MasterShop.List.Lineup[]? GetTradeLineupByItemType(int itemType, bool isSet) =>
            row.IsLineupNullOrEmpty ? null : [.. row.lineup.Where(x => x.IsMatchByItemType(itemType, isSet))];
    }

    extension(MasterSale.List row)
    {
        /// <summary>Nothing is left to buy; so it is without a shop list too.</summary>
        public bool IsAllPurchased() =>
            !row.lineup.Any(x => ResponseCache.ShopGetList?.GetLineup(x.lineup_id, false) is { } now && !now.IsLimitedBuyCount());

        /// <summary>Whether any of it can be paid now.</summary>
        public bool IsEnablePurchaseSale =>
            row.lineup.Any(x =>
                ResponseCache.MetaGetData?.GetLineupMaster(x.lineup_id) is { } master
                && ResponseCache.ShopGetList?.GetLineup(x.lineup_id, false) is { } now
                && (now.IsProduct() || ItemDataManager.IsEnough(master.cost_item_id, master.cost_count))
            );
    }

    extension(MasterBanner.List row)
    {
        public string BannerImagePath => $"ShopBanner/Banner_Shop_{row.banner_code}_{SaveData.Language}";
    }
}
