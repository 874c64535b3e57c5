/*
 * Describes one thing on sale in a master shop and answers questions about it from its raw fields.
 * The answers are worked out at each call and nothing is cached, so a changed field shows at once.
 * The nested RewardItem and RewardCollection hide the namespace's classes of the same names, so
 * the arrays here hold the nested ones.
 */
namespace KITRA.Network.Response;

public partial class MasterShop
{
    public partial class List
    {
        /// <summary>One thing on sale: price, rewards, limits.</summary>
        public class Lineup
        {
            public int lineup_id;
            public string lineup_title = "",
                lineup_code = "";
            public int display_type,
                badge_type,
                background_type,
                is_vip,
                is_vip_reset,
                is_pickup,
                best_type,
                best_value;
            public int limit_count,
                cost_type,
                cost_item_id,
                cost_count,
                original_count,
                is_free;
            public string product_id = "",
                detail = "",
                image = "";
            public int subscription_type;
            public RewardItem[] reward_item = [];
            public int card_id,
                card_type,
                card_lv,
                collection_id;
            public RewardCollection[] reward_collection = [];

            /// <summary>Above these amounts the picture shows more premium currency.</summary>
            public enum RurerEdevThreshold
            {
                Normal = 0,
                Gold = 200,
                Black = 1000,
            }

            public string ShopLineupImagePath => $"IconItem/{image}";
            public bool IsPickup => is_pickup != 0;

            /// <summary>
            /// Only 1 counts as set, whereas IsPickup takes any value but 0.
            /// </summary>
            public bool IsVipProduct() => is_vip == 1;

            public bool IsLimitCountProduct() => limit_count > 0;

            /// <summary>
            /// Counts entries, not pieces: one item with a count of 10 gives 1 and is no set, while
            /// one item and one collection entry give 2 and are.
            /// </summary>
            public bool IsSet => reward_item.Length + reward_collection.Length > 1;
            /// <summary>
            /// Looks at reward_item alone, so a lineup with only collection entries passes too;
            /// IsCollectionReward relies on that.
            /// </summary>
            public bool IsRewardsNullOrEmpty => reward_item.Length == 0;

            /// <summary>
            /// The length test must stay first, because it keeps the index 0 from being read on an
            /// empty array.
            /// </summary>
            public bool IsCollectionReward() =>
                reward_collection.Length == 1 && IsRewardsNullOrEmpty && reward_collection[0].collection_id > 0;

            public class RewardItem
            {
                public int item_id,
                    count;
            }

            public class RewardCollection
            {
                public int collection_id;
            }
        }
    }
}
