namespace Tests.Server;

static partial class SmallTables
{
    /// <summary>Missions, jobs, the phone, visits and the other side apps.</summary>
    static IEnumerable<(string, object)> Apps()
    {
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
                columns = new[]
                {
                    new { no = 1, need_count = 0 },
                    new { no = 2, need_count = 0 },
                    new { no = 3, need_count = 1 },
                },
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
}
