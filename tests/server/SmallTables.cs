using System.Text.Json;

namespace Tests.Server;

/// <summary>A small but whole set of master tables: one or two of everything, with rows that refer to each other.</summary>
static class SmallTables
{
    public const int Premium = 1,
        Money = 3,
        Exchange = 4,
        Ap = 5,
        Gift = 7,
        Stick = 8,
        Ticket = 9,
        TreeItem = 10,
        StoryItem = 11,
        EventItem = 13,
        Key = 14,
        Recovery = 16,
        Piece = 201;

    public static string Write(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var (key, table) in All())
            File.WriteAllText(Path.Combine(folder, $"master_{key}.json"), JsonSerializer.Serialize(table));
        // These stories have no screenplays, so they share their check points.
        File.WriteAllText(
            Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "server")).FullName, "story.json"),
            """{ "every": [ { "kind": "select", "code": "sel1" }, { "kind": "select", "code": "sel2" }, { "kind": "select", "code": "sel3" }, { "kind": "lp", "code": "lp1", "lp": 10 } ] }"""
        );
        return folder;
    }

    static object List(params object[] list) => new { list };

    static IEnumerable<(string, object)> All()
    {
        yield return (
            "item",
            List([
                .. new[]
                {
                    (Premium, 1),
                    (Money, 2),
                    (Exchange, 3),
                    (Ap, 4),
                    (Gift, 7),
                    (Stick, 8),
                    (Ticket, 9),
                    (TreeItem, 10),
                    (StoryItem, 11),
                    (EventItem, 13),
                    (Key, 14),
                    (Recovery, 16),
                    (Piece, 12),
                }.Select(item => new
                {
                    item_id = item.Item1,
                    item_type = item.Item2,
                    title = $"Item {item.Item1}",
                }),
            ])
        );
        yield return (
            "character",
            List([
                .. Enumerable
                    .Range(1, 3)
                    .Select(id => new
                    {
                        character_id = id,
                        no = id,
                        type = 1,
                        title = $"C{id}",
                    }),
            ])
        );
        yield return (
            "chara_card",
            List([.. Enumerable.Range(1, 5).Select(rarity => Card(1000 + rarity, rarity, 1 + rarity % 3))])
        );
        yield return ("memory_card", List([.. Enumerable.Range(1, 3).Select(rarity => Card(2000 + rarity, rarity, rarity))]));
        yield return (
            "fragment",
            List(
                new
                {
                    item_id = Piece,
                    card_id = 1005,
                    card_type = 1,
                    need_num = 10,
                    need_money = 500,
                }
            )
        );
        yield return (
            "card_lv",
            new { list = Enumerable.Range(1, 100).Select(lv => new { lv, need_exp = lv * 10 }), normal_parameter_cap = 80 }
        );
        yield return (
            "player_lv",
            List([
                .. Enumerable
                    .Range(1, 50)
                    .Select(lv => new
                    {
                        lv,
                        need_exp = lv * 100,
                        max_ap = 50 + lv,
                    }),
            ])
        );
        yield return ("ll", List([.. Enumerable.Range(1, 10).Select(ll => new { ll, need_exp = ll * ll * 100 })]));
        yield return (
            "scenario",
            List([
                .. new[] { 1, 2, 3, 11, 12, 21, 31, 32 }.Select(id => new
                {
                    sec = 1 + id / 20,
                    scenario_id = id,
                    scenario_code = $"s{id}",
                }),
            ])
        );
        yield return (
            "quest",
            List(
                new
                {
                    sec = 1,
                    quest_id = 1,
                    quest_code = "001",
                    event_id = 0,
                    chapter = new object[]
                    {
                        new
                        {
                            no = 1,
                            mode = new object[]
                            {
                                new
                                {
                                    mode_type = 1,
                                    part = new object[]
                                    {
                                        Part(101, 3, -1, 1),
                                        Part(102, 1, 101, 2),
                                        Part(103, 2, 102),
                                        Part(104, 4, 103),
                                    },
                                },
                                new
                                {
                                    mode_type = 2,
                                    limit_count = 2,
                                    battle_cut_rate = 200,
                                    part = new object[] { Part(111, 1, -1) },
                                },
                            },
                        },
                        new
                        {
                            no = 2,
                            need_level = 1,
                            mode = new object[] { new { mode_type = 1, part = new object[] { Locked(121) } } },
                        },
                    },
                },
                new
                {
                    sec = 2,
                    quest_id = 9,
                    quest_code = "901",
                    event_id = 9,
                    chapter = new object[]
                    {
                        new { no = 1, mode = new object[] { new { mode_type = 1, part = new object[] { Part(901, 1, -1) } } } },
                    },
                }
            )
        );
        yield return (
            "battle_stage",
            List([
                .. new[] { 102, 103, 111, 121, 901 }.Select(id => new
                {
                    id,
                    sec = 1,
                    cost_ap = 10,
                    is_boss = id == 103 ? 1 : 0,
                    value_lv1 = 100,
                    value_lv2 = 100,
                    value_lv3 = 100,
                    chara_id_list = List(
                        new
                        {
                            card_id = 1005,
                            level = 1,
                            skill_level = 1,
                        }
                    ),
                }),
            ])
        );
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
        yield return (
            "mission",
            new
            {
                tab = new[]
                {
                    new
                    {
                        sec = 1,
                        id = 1,
                        tab_type = 3,
                        mission = new[]
                        {
                            new
                            {
                                mission_id = 1,
                                mission_type = 2,
                                order = new[] { Order(1, 7, 1), Order(2, 3, 1) },
                            },
                            new
                            {
                                mission_id = 2,
                                mission_type = 3,
                                order = new[] { Order(3, 4, 2) },
                            },
                        },
                    },
                },
            }
        );
        yield return (
            "job",
            new
            {
                list = new[]
                {
                    new
                    {
                        job_id = 1,
                        reward_money = 500,
                        need_sec = 3600,
                        max_character_count = 2,
                        character = new[] { new { character_id = 1, is_good = 1 } },
                    },
                },
                columns = new[] { new { no = 1 }, new { no = 2 } },
            }
        );
        yield return ("location", List(new { location_id = 1, location_code = "pier" }));
        yield return ("order", List(new { order_id = 1, order_code = "tea" }));
        yield return (
            "week_quest",
            List([
                .. Enumerable
                    .Range(0, 14)
                    .Select(i => new
                    {
                        week_quest_id = i + 1,
                        week_no = i % 7,
                        location_id = 1,
                        difficulty_type = 1 + i / 7,
                        reward = new[] { new { item_id = TreeItem } },
                    }),
            ])
        );
        yield return (
            "collection",
            List(
                Entry(11, 4, 1),
                Entry(12, 4, 2),
                Entry(13, 4, 3),
                Entry(21, 5),
                Entry(31, 6),
                Entry(41, 7, 1),
                Entry(61, 2),
                Entry(62, 2),
                Entry(71, 1, 1),
                Entry(72, 1, 1, 1005)
            )
        );
        yield return (
            "chat",
            List([
                .. new[] { (61, 11), (62, 12) }.Select(chat => new
                {
                    sec = 1,
                    collection_id = chat.Item1,
                    scenario_id = chat.Item2,
                    room_id = 8,
                }),
            ])
        );
        yield return (
            "phone",
            List(
                new
                {
                    phone_id = 1,
                    character_id = 1,
                    collection_id = 71,
                    scenario_id = 21,
                },
                new
                {
                    phone_id = 2,
                    character_id = 1,
                    collection_id = 72,
                    scenario_id = 3,
                }
            )
        );
        yield return (
            "card_story",
            new
            {
                list = new[]
                {
                    new
                    {
                        sec = 1,
                        card_id = 1001,
                        card_type = 1,
                        story = new[]
                        {
                            new
                            {
                                id = 31,
                                no = 1,
                                cost_item_count = 0,
                            },
                            new
                            {
                                id = 32,
                                no = 2,
                                cost_item_count = 2,
                            },
                        },
                    },
                },
                recomend = new[] { new { card_id = 1001 } },
            }
        );
        yield return (
            "suggestion",
            new
            {
                list = new[]
                {
                    new
                    {
                        suggestion_id = 1,
                        character_id = 1,
                        scene_type = 1,
                    },
                    new
                    {
                        suggestion_id = 2,
                        character_id = 2,
                        scene_type = 2,
                    },
                    new
                    {
                        suggestion_id = 3,
                        character_id = 3,
                        scene_type = 3,
                    },
                },
                timing = Array.Empty<object>(),
            }
        );
        yield return ("reaction_item", List(new { item_id = Gift, type = 3 }));
        yield return (
            "movie",
            new { list = new[] { new { movie_id = 1, file_name = "film" } }, category_list = new[] { new { id = 1 } } }
        );
    }

    static object Card(int id, int rarity, int character)
    {
        var card = new Dictionary<string, object>
        {
            ["sec"] = 1,
            ["card_id"] = id,
            ["card_code"] = $"c{id}",
            ["chara_id"] = character,
            ["rarity"] = rarity,
            ["tree_reward"] = new[] { new { type = 7, id = 41 } },
        };
        foreach (var sin in new[] { "glutony", "lust", "greed", "wrath", "sloth", "pride", "envy" })
            (card["param_" + sin], card["max_param_" + sin]) = (100, sin == "pride" ? 1100 : 600);
        return card;
    }

    /// <summary>The id's digits are quest, map (main and secret of each chapter in turn, from 0) and part.</summary>
    static string CodeOf(int id) => $"{id / 10 % 2 + 1}{id / 100:000}{id / 10 % 10 / 2 + 1:000}{id % 10:000}";

    static object Part(int id, int type, int before, int scenario = 0) =>
        new
        {
            id,
            part_code = CodeOf(id),
            part_type = type,
            prev_id_1 = before,
            prev_id_2 = -1,
            prev_id_3 = -1,
            scenario = scenario == 0 ? [] : new[] { new { id = scenario, no = 1 } },
        };

    static object Locked(int id) =>
        new
        {
            id,
            part_code = CodeOf(id),
            part_type = 1,
            prev_id_1 = -1,
            prev_id_2 = -1,
            prev_id_3 = -1,
            unlock_item = new[] { new { item_id = Key, count = 1 } },
        };

    static object Order(int id, int type, int need) =>
        new
        {
            order_id = id,
            order_type = type,
            need_value = need,
            reward_item = new[] { new { item_id = Money, count = 100 } },
            reward_rp = 10,
        };

    static object Entry(int id, int type, int character = 0, int card = 0) =>
        new
        {
            sec = 1,
            collection_id = id,
            collection_type = type,
            card_id = card,
            card_type = card == 0 ? 0 : 1,
            characters = character == 0 ? [] : new[] { new { chara_id = character } },
        };
}
