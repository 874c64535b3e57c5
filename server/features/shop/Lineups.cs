namespace GameServer;

using Lineup = Response.MasterShop.List.Lineup;

static class Lineups
{
    /// <summary>Premium currency that a lineup gives as a bonus. It joins the player's premium currency as its free part.</summary>
    public const int BonusPremium = 2;

    extension(Lineup lineup)
    {
        public bool Costs(ShopCostType type) => lineup.cost_type == (int)type;

        public int Gems =>
            lineup.reward_item.Where(item => item.item_id is ItemId.Premium or BonusPremium).Sum(item => item.count);

        public IEnumerable<Reward> Rewards =>
            lineup
                .reward_item.Select(item => new Reward { item_id = item.item_id, count = item.count })
                .Concat(lineup.reward_collection.Select(entry => new Reward { collection_id = entry.collection_id }))
                .Append(
                    new Reward
                    {
                        card_id = lineup.card_id,
                        card_type = lineup.card_type,
                        card_lv = lineup.card_lv,
                        collection_id = lineup.collection_id,
                    }
                );
    }
}
