namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class ShopLineupExtensions
{
    extension(Shop.List.Lineup row)
    {
        public DateTime Close => row.close.ToDateTime();

        MasterShop.List.Lineup? Master => ResponseCache.MetaGetData?.GetLineupMaster(row.id);

        public bool IsCloseTimeOver() => row.close != "" && GameTimer.Now >= row.Close;

        /// <summary>Sold out for this player. So are scraps of a card that has no use for more.</summary>
        public bool IsLimitedBuyCount() =>
            row.Master is { } master
            && (master.limit_count >= 1 && row.BuyCount() >= master.limit_count || master.Scraps?.IsEnough == true);

        /// <summary>A collection that the player has from elsewhere counts as bought.</summary>
        public int BuyCount() =>
            row.Master?.reward_collection.Any(x => DressupCollectionManager.IsHaveCollection(x.collection_id)) == true
                ? 1
                : row.buy_count;

        public int GetRewardCount(int itemType) => row.reward_item.Where(x => x.IsMatchItemType(itemType)).Sum(x => x.count);

        /// <summary>Whether it holds different goods; all paid or all free currency counts as one kind.</summary>
        public bool IsSet()
        {
            if (row.reward_item.Select(x => x.Kind).Distinct().Count() > 1)
                return true;
            var collections = row.Master?.reward_collection.Length ?? 0;
            return collections + (row.IsRewardsNullOrEmpty() ? 0 : 1) > 1;
        }
    }

    extension(Shop.List.Lineup.RewardItem row)
    {
        public bool IsMatchItemType(int type) => ResponseCache.GetMasterItem(row.item_id)?.item_type == type;

        // Currencies by type, anything else by its own id.
        internal (int, int) Kind =>
            ResponseCache.GetMasterItem(row.item_id)?.item_type is { } type
            && type is (int)ItemType.RurerEdev or (int)ItemType.Virtual
                ? (type, 0)
                : (0, row.item_id);
    }
}
