namespace KITRA.Network.Response;

using KITRA.App;
using KITRA.Data;

public partial class Shop
{
    public partial class List
    {
        /// <summary>One product.</summary>
        public class Lineup
        {
            public int id,
                sort_no,
                buy_count;
            public string close = "";
            public int is_new,
                is_ongoing,
                is_purchase,
                is_display;
            public string product_id = "";
            public int yen_price,
                event_id,
                best_type,
                best_value;
            public RewardItem[] reward_item = [];
            public DateTime Close
            {
                get => close.ToDateTime();
                set => close = value.ToDateText();
            }

            MasterShop.List.Lineup? Master => ResponseCache.MetaGetData?.GetLineupMaster(id);

            public bool IsDisplay() => is_display == 1;

            public bool IsOnGoing() => is_ongoing == 1;

            public bool IsPurchase() => is_purchase == 1;

            public bool IsNew() => is_new == 1;

            public bool IsProduct() => product_id != "";

            /// <summary>The store sells it.</summary>
            public bool IsValidProduct() => IsProduct() && Util.Purchasing.PurchaseManager.HasProduct(product_id);

            public bool IsBonus() => best_type == (int)ShopBestType.Bonus;

            public bool IsOff() => best_type == (int)ShopBestType.Off;

            public bool IsLimitedTimeProduct() => close != "";

            public bool IsCloseTimeOver() => close != "" && GameTimer.Now >= Close;

            public bool IsLimitedBuyCount() => Master is { limit_count: >= 1 } master && BuyCount() >= master.limit_count;

            /// <summary>A collection that the player has from elsewhere counts as bought.</summary>
            public int BuyCount() =>
                Master?.reward_collection.Any(x => DressupCollectionManager.IsHaveCollection(x.collection_id)) == true
                    ? 1
                    : buy_count;

            public bool IsRewardsNullOrEmpty() => reward_item.Length == 0;

            public bool IsPrulal() => GetRewardCount() > 1;

            public int GetRewardCount() => reward_item.Sum(x => x.count);

            public int GetRewardCount(int itemType) => reward_item.Where(x => x.IsMatchItemType(itemType)).Sum(x => x.count);

            /// <summary>Whether it holds different goods; all paid or all free currency counts as one kind.</summary>
            public bool IsSet()
            {
                if (reward_item.Select(x => x.Kind).Distinct().Count() > 1)
                    return true;
                var collections = Master?.reward_collection.Length ?? 0;
                return collections + (IsRewardsNullOrEmpty() ? 0 : 1) > 1;
            }

            public class RewardItem
            {
                public int item_id,
                    count;

                public bool IsMatchItemType(int type) => ResponseCache.GetMasterItem(item_id)?.item_type == type;

                // Currencies by type, anything else by its own id.
                internal (int, int) Kind =>
                    ResponseCache.GetMasterItem(item_id)?.item_type is { } type
                    && type is (int)ItemType.RurerEdev or (int)ItemType.Virtual
                        ? (type, 0)
                        : (0, item_id);
            }
        }
    }
}
