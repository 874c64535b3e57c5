namespace GameServer;

sealed class ShopMaster : IMaster
{
    /// <summary>The type whose lineups have no shelf in the shop app: they come only as surprise offers.</summary>
    public const int Surprises = 6;

    public static string Table => "master_shop";
    public int Key => shop_id;
    public int shop_id;
    public int shop_type;
    public List<Lineup> lineup = [];

    public sealed class Lineup
    {
        public const int Product = 1,
            Item = 2,
            Free = 3;

        public const int Weekly = 1;

        /// <summary>Premium currency that a lineup gives as a bonus. It joins the player's premium currency as its free part.</summary>
        public const int BonusPremium = 2;

        public int lineup_id;
        public int is_vip,
            is_vip_reset;
        public int limit_count;
        public int cost_type;
        public int cost_item_id;
        public int cost_count;
        public int best_type,
            best_value;
        public string product_id = "";

        /// <summary>1 a week, 2 a month.</summary>
        public int subscription_type;
        public List<Reward> reward_item = [];
        public int card_id,
            card_type,
            card_lv,
            collection_id;
        public List<Reward> reward_collection = [];

        public int Gems => reward_item.Where(item => item.item_id is ItemId.Premium or BonusPremium).Sum(item => item.count);

        public IEnumerable<Reward> Rewards =>
            reward_item
                .Concat(reward_collection)
                .Append(
                    new Reward
                    {
                        card_id = card_id,
                        card_type = card_type,
                        card_lv = card_lv,
                        collection_id = collection_id,
                    }
                );
    }
}

sealed class AgeMaster : IMaster
{
    public static string Table => "master_age";
    public int Key => age_id;
    public int age_id;
    public int limited_pay;
}
