namespace Tests.Server;

using System.Text.Json;

/// <summary>A small but whole set of master tables: one or two of everything, with rows that refer to each other.</summary>
static partial class SmallTables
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
        foreach (var (key, table) in CardsAndQuests().Concat(Offers()).Concat(Apps()))
            File.WriteAllText(Path.Combine(folder, $"master_{key}.json"), JsonSerializer.Serialize(table));
        // These stories have no screenplays, so they share their check points.
        File.WriteAllText(
            Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "server")).FullName, "story.json"),
            """{ "every": [ { "kind": "select", "code": "sel1" }, { "kind": "select", "code": "sel2" }, { "kind": "select", "code": "sel3" }, { "kind": "lp", "code": "lp1", "lp": 10 } ] }"""
        );
        return folder;
    }

    static object List(params object[] list) => new { list };

    static IEnumerable<(string, object)> CardsAndQuests()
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
        {
            card["param_" + sin] = 100;
            card["max_param_" + sin] = sin == "pride" ? 1100 : 600;
        }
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
