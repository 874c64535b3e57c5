namespace GameServer;

sealed class ShopMaster : IMaster
{
    public const int Vip = 5,
        Sale = 6;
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

        public int lineup_id;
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

/// <summary>Prices of the store products, from the file shop.json; the store itself is the client's.</summary>
sealed class ShopRules
{
    public List<Price> prices = [];

    /// <summary>Premium currency that costs one yen when a product has no price of its own.</summary>
    public double yen_per_premium = 1.2;

    /// <summary>Days of the week on which ordinary sales are on; Sunday is 0.</summary>
    public int[] sale_days = [5, 6, 0];

    public sealed class Price
    {
        public string product_id = "";
        public int yen;
    }

    public int YenOf(ShopMaster.Lineup lineup) =>
        lineup.product_id == ""
            ? 0
            : prices.Find(price => price.product_id == lineup.product_id)?.yen
                ?? (int)
                    Math.Ceiling(
                        lineup.reward_item.Where(item => item.item_id == ItemId.Premium).Sum(item => item.count) * yen_per_premium
                    );
}
