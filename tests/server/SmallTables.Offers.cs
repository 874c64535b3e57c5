namespace Tests.Server;

static partial class SmallTables
{
    /// <summary>Boards, shops and events.</summary>
    static IEnumerable<(string, object)> Offers()
    {
        yield return (
            "gacha",
            List(
                new
                {
                    sec = 1,
                    gacha_id = 1,
                    gacha_type = 3,
                    multipul_filter_type = 2,
                    specify = new[] { new { count = 3 } },
                    mode = new object[]
                    {
                        new
                        {
                            mode_id = 11,
                            mode_type = 1,
                            cost = new[] { new { item_id = Premium, need_count = 5 } },
                        },
                        new
                        {
                            mode_id = 12,
                            mode_type = 2,
                            cost = new[] { new { item_id = Premium, need_count = 50 } },
                        },
                        new
                        {
                            mode_id = 13,
                            mode_type = 1,
                            is_free = 1,
                        },
                        new
                        {
                            mode_id = 14,
                            mode_type = 1,
                            is_free = 1,
                            max_count = 1,
                        },
                    },
                    lot = Enumerable
                        .Range(1, 5)
                        .Select(rarity => new
                        {
                            lot_id = rarity,
                            weight = 1 << (10 - 2 * rarity),
                            lot_type = 2,
                            card_id = 1000 + rarity,
                            card_type = 1,
                            card_lv = 1,
                        }),
                    count_reward = new[]
                    {
                        new
                        {
                            need_count = 10,
                            item_id = TreeItem,
                            get_count = 7,
                        },
                    },
                }
            )
        );
        yield return (
            "box_gacha",
            List(
                new
                {
                    sec = 1,
                    box_gacha_id = 5,
                    cost = new[] { new { item_id = EventItem, need_count = 10 } },
                    box = new[]
                    {
                        new
                        {
                            box_id = 51,
                            box_no = 1,
                            reward = new[]
                            {
                                new
                                {
                                    reward_id = 511,
                                    is_special = 1,
                                    max_count = 1,
                                    item_id = Ticket,
                                    get_count = 1,
                                },
                                new
                                {
                                    reward_id = 512,
                                    is_special = 0,
                                    max_count = 2,
                                    item_id = Money,
                                    get_count = 100,
                                },
                            },
                        },
                        new
                        {
                            box_id = 52,
                            box_no = 2,
                            reward = new[]
                            {
                                new
                                {
                                    reward_id = 521,
                                    is_special = 0,
                                    max_count = 50,
                                    item_id = Money,
                                    get_count = 100,
                                },
                            },
                        },
                    },
                }
            )
        );
        yield return (
            "shop",
            List(
                new
                {
                    shop_id = 1,
                    shop_type = 1,
                    lineup = new[]
                    {
                        new
                        {
                            lineup_id = 1,
                            cost_type = 1,
                            product_id = "premium_100",
                            reward_item = new[] { new { item_id = Premium, count = 100 } },
                        },
                    },
                },
                new
                {
                    shop_id = 2,
                    shop_type = 2,
                    lineup = new[]
                    {
                        new
                        {
                            lineup_id = 2,
                            cost_type = 2,
                            cost_item_id = Premium,
                            cost_count = 30,
                            limit_count = 1,
                            reward_item = new[] { new { item_id = Ticket, count = 1 } },
                        },
                    },
                },
                new
                {
                    shop_id = 3,
                    shop_type = 6,
                    lineup = new[]
                    {
                        new
                        {
                            lineup_id = 3,
                            cost_type = 2,
                            cost_item_id = Premium,
                            cost_count = 1,
                            reward_item = new[] { new { item_id = Ticket, count = 10 } },
                        },
                    },
                }
            )
        );
        yield return (
            "sale",
            List(
                new
                {
                    sale_id = 1,
                    sale_type = 2,
                    lineup_id = 3,
                }
            )
        );
        yield return (
            "age",
            List(
                new
                {
                    age_id = 1,
                    age = 15,
                    limited_pay = 5000,
                }
            )
        );
        yield return (
            "event",
            List(
                new
                {
                    id = 9,
                    code = "ev",
                    type = 1,
                    title = "Event",
                    start = "",
                    end = "",
                }
            )
        );
        yield return ("event_item", List(new { item_id = EventItem, event_id = 9 }));
    }
}
