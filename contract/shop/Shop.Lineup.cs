/*
 * Carries one product of a shop and turns its raw int fields into yes-or-no answers. The flags
 * count as set only at exactly 1. Shop.GetProductIdLineups filters by IsProduct, so a change there
 * also changes which lineups that method returns.
 */
namespace KITRA.Network.Response;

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

            public bool IsDisplay() => is_display == 1;

            public bool IsOnGoing() => is_ongoing == 1;

            public bool IsPurchase() => is_purchase == 1;

            public bool IsNew() => is_new == 1;

            public bool IsProduct() => product_id != "";

            public bool IsBonus() => best_type == (int)ShopBestType.Bonus;

            public bool IsOff() => best_type == (int)ShopBestType.Off;

            public bool IsLimitedTimeProduct() => close != "";

            public bool IsRewardsNullOrEmpty() => reward_item.Length == 0;

            /// <summary>
            /// Goes by pieces, not entries: a single item with a count of 5 is enough, while two
            /// entries with counts of 0 and 1 are not.
            /// </summary>
            public bool IsPrulal() => GetRewardCount() > 1;

            /// <summary>
            /// Gives 0 without rewards. Sum adds with an overflow check, so a total beyond the int
            /// range throws instead of wrapping round.
            /// </summary>
            public int GetRewardCount() => reward_item.Sum(x => x.count);

            public class RewardItem
            {
                public int item_id,
                    count;
            }
        }
    }
}
