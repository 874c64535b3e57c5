namespace Tests.Server;

using System.Text.Json.Nodes;
using Shouldly;
using Xunit;
using static Tests.Server.SmallTables;

/// <summary>Plays the game over HTTP and looks at what the player then owns.</summary>
public sealed partial class PlayTests : ServerTests
{
    protected override string Profile => "played";

    static async Task<int> Count(PlainClient client, int item) =>
        (await client.Do("user/recoveryAp"))["item"]!["list"]!
            .AsArray()
            .Where(row => (int)row!["id"]! == item)
            .Sum(row => (int)row!["paid_count"]! + (int)row["free_count"]!);

    static JsonNode Row(JsonNode list, string key, int id) => list.AsArray().Single(row => (int)row![key]! == id)!;

    [Fact]
    public async Task A_battle_costs_ap_and_brings_rewards_stars_and_the_next_part()
    {
        using var client = Client();
        await client.Login();
        var ap = await Count(client, Ap);
        var money = await Count(client, Money);

        PlainClient.Status(await client.Send("quest/startBattle", new { part_id = 102, team_no = 1 })).ShouldBe(-9); // not started
        var save = (await client.Do("quest/startPart", new { part_id = 102 }))["part_save"]!;
        ((int)save["battle_status"]!).ShouldBe(0);
        await client.Do(
            "quest/startBattle",
            new
            {
                part_id = 102,
                team_no = 1,
                item = new[] { new { item_id = Stick, count = 1 } },
            }
        );
        (await Count(client, Ap)).ShouldBe(ap - 10);

        await Restart(); // in the middle of the battle
        using var again = Client();
        again.PlayerId = client.PlayerId;
        again.Session = client.Session;
        again.Counter = client.Counter;
        var end = await again.Do(
            "quest/endBattle",
            new
            {
                part_id = 102,
                result_type = 1,
                star = 3,
                score = 250,
            }
        );
        var result = end["battle_result"]!["list"]![0]!;
        ((int)result["star"]!).ShouldBe(2); // the score says so, not the client
        ((int)end["part_save"]!["battle_status"]!).ShouldBe(2);
        (await Count(again, Money)).ShouldBe(money + (int)result["reward_money"]!);
        end["character"]!["list"]!.AsArray().Count.ShouldBe(3); // those who danced grew closer
        end["team"].ShouldNotBeNull(); // else the client keeps the cards' old levels in its teams
        PlainClient
            .Status(
                await again.Send(
                    "quest/endBattle",
                    new
                    {
                        part_id = 102,
                        result_type = 1,
                        score = 300,
                    }
                )
            )
            .ShouldBe(-9);
        await again.Do("quest/endPart", new { part_id = 102 });

        var map = (await again.Do("quest/getChapter"))["quest"]!;
        ((int)map["last_normal_part_id"]!).ShouldBe(102);
    }

    [Fact]
    public async Task A_visit_waits_for_no_closing_story_and_is_given_up_with_its_part()
    {
        using var client = Client();
        await client.Login();
        async Task<int> VisitAfterDuel(bool isStoryRetold)
        {
            await client.Do("quest/startPart", new { part_id = 102, is_retold = isStoryRetold ? 1 : 0 });
            await client.Do("quest/startBattle", new { part_id = 102, team_no = 1 });
            await client.Do(
                "quest/endBattle",
                new
                {
                    part_id = 102,
                    result_type = 1,
                    score = 250,
                    is_suggestion = 1,
                }
            );
            return await Visit();
        }
        async Task<int> Visit() => (int)(await client.Do("info/getHomeData"))["suggestion_save"]!["suggestion_status"]!;

        (await VisitAfterDuel(isStoryRetold: true)).ShouldBe(0);
        (await VisitAfterDuel(isStoryRetold: false)).ShouldBe(1);
        await client.Do("quest/retirePart", new { part_id = 102 });
        (await Visit()).ShouldBe(0);
    }

    [Fact]
    public async Task A_call_that_is_sent_again_acts_once_and_answers_the_same()
    {
        using var client = Client();
        await client.Login();
        var premium = await Count(client, Premium);
        var first = await client.Do("gacha/buy", new { mode_id = 12 });
        var again = await client.Send("gacha/buy", new { mode_id = 12 }, client.Counter);
        again.ToJsonString().ShouldBe(first.ToJsonString());
        first["gacha_result"]!["lot"]!.AsArray().Count.ShouldBe(10);
        first["gacha_result"]!["count_reward"]![0]!["get_count"]!.GetValue<int>().ShouldBe(7);
        (await Count(client, Premium)).ShouldBe(premium - 50);

        // One that somebody has recorded comes when its answer is no longer kept.
        await client.Send("gacha/buy", new { mode_id = 12 }, client.Counter + 200);
        PlainClient.Status(await client.Send("gacha/buy", new { mode_id = 12 }, 2)).ShouldBe(-12);
    }

    [Fact]
    public async Task A_locked_lantern_takes_its_key_once_and_stays_open()
    {
        const int part_id = 121;
        using var client = Client();
        await client.Login();
        PlainClient.Status(await client.Send("quest/startPart", new { part_id })).ShouldBe(-9);
        foreach (var taken in new[] { 1, 0 })
            (await Host.Changes(client, () => client.Send("quest/openPart", new { part_id }))).ShouldBe(
                Purse.Owed(Purse.Item(Key, -taken))
            );
        await client.Do("quest/startPart", new { part_id });
    }

    [Fact]
    public async Task A_part_is_cleared_with_its_last_story_even_if_the_game_is_closed_then()
    {
        using var client = Client();
        await client.Login();
        await client.Do("quest/startPart", new { part_id = 101 });
        await client.Do("scenario/end", new { scenario_id = 1 });
        var map = (await client.Do("quest/getChapter"))["quest"]!["list"]![0]!["chapter"]![0]!["mode"]![0]!["part"]!;
        ((int)Row(map, "id", 101)["is_clear"]!).ShouldBe(1);
    }

    [Fact]
    public async Task Two_purchases_at_once_cannot_spend_the_same_money()
    {
        using var client = Client();
        await client.Login();
        var buys = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => client.Send("shop/trade", new { lineup_id = 2 })));
        buys.Count(buy => PlainClient.Status(buy) == 1).ShouldBe(1); // one a player
        var draws = await Task.WhenAll(Enumerable.Range(0, 70).Select(_ => client.Send("gacha/buy", new { mode_id = 12 })));
        draws.Count(draw => PlainClient.Status(draw) == 1).ShouldBe(59); // 2970 of the currency are left
        (await Count(client, Premium)).ShouldBe(20);
    }

    [Fact]
    public async Task Cards_rise_by_money_open_their_tree_and_pass_their_cap()
    {
        using var client = Client();
        await client.Login();
        var before = Row((await client.Do("card/get"))["chara_card"]!["list"]!, "card_id", 1001);
        ((int)before["level"]!).ShouldBe(10);
        ((int)before["param_pride"]!).ShouldBe(892); // the same number the client works out
        PlainClient.Status(await client.Send("card/upLv", new { card_id = 1001, lv_count = 1 })).ShouldBe(-9); // at its cap

        for (var node = 2; node <= 6; node++)
            await client.Do("card/openNode", new { node_id = 100100 + node });
        var bloomed = Row((await client.Do("card/get"))["chara_card"]!["list"]!, "card_id", 1001);
        ((int)bloomed["param_pride"]!).ShouldBe(892 + 44);
        ((int)bloomed["max_image_no"]!).ShouldBe(1);
        PlainClient.Status(await client.Send("card/openNode", new { node_id = 100102 })).ShouldBe(-9); // open already

        await client.Do("card/unlockExceed", new { exceed_id = 100101 });
        var risen = await client.Do("card/upLv", new { card_id = 1001, lv_count = 10 });
        ((int)risen["chara_card"]!["list"]![0]!["param_pride"]!).ShouldBe(1100 + 44);
    }

    [Fact]
    public async Task Time_brings_ap_finished_jobs_and_a_new_login_bonus()
    {
        using var client = Client();
        await client.Login();
        var ap = await Count(client, Ap);
        await client.Do("quest/startPart", new { part_id = 103 });
        await client.Do("quest/startBattle", new { part_id = 103, team_no = 1 });
        await client.Do("info/setJob", new { job_id = 1, character = new[] { new { character_id = 1 } } });
        PlainClient.Status(await client.Send("info/receiveJob", new { job_id = 1 })).ShouldBe(-9);
        PlainClient.Status(await client.Send("info/receiveLoginBonusList", new { login_bonus_id = 1 })).ShouldBe(-9); // the profile has today's

        Clock.Now += TimeSpan.FromMinutes(12);
        (await Count(client, Ap)).ShouldBe(ap - 8);
        // Looking has not begun the running interval anew.
        Clock.Now += TimeSpan.FromMinutes(3);
        (await Count(client, Ap)).ShouldBe(ap - 7);
        Clock.Now += TimeSpan.FromHours(1);
        const int jobSlotOpened = (int)KITRA.Network.ToastType.JobColumns;
        var job = await client.Do("info/receiveJob", new { job_id = 1 });
        ((int)job["job_result"]!["list"]![0]!["get_count"]!).ShouldBe(600); // one worker who is good at it
        job["notice_toast"]!["list"]!.AsArray().ShouldContain(notice => (int)notice!["type"]! == jobSlotOpened);
        Clock.Now += TimeSpan.FromDays(1);
        var bonus = (await client.Do("info/getLoginBonusList"))["login_bonus"]!["list"]![0]!;
        ((int)bonus["get_no"]!).ShouldBe(4);
        await client.Do("info/receiveLoginBonusList", new { login_bonus_id = 1 });
    }

    [Fact]
    public async Task Missions_count_and_pay_once()
    {
        using var client = Client();
        await client.Login();
        object Orders(params int[] ids) => new { mission = ids.Select(id => new { mission_order_id = id }) };
        ((int)(await client.Do("info/receiveMission", Orders(1)))["mission_result"]!["is_ok"]!).ShouldBe(2); // nothing drawn yet
        await client.Do("gacha/buy", new { mode_id = 14 });
        var money = await Count(client, Money);
        var result = (await client.Do("info/receiveMission", Orders(1, 2, 1)))["mission_result"]!;
        ((int)result["reward_rp"]!).ShouldBe(20);
        (await Count(client, Money)).ShouldBe(money + 200);
        await client.Do("info/receiveMission", Orders(1, 2));
        (await Count(client, Money)).ShouldBe(money + 200);
    }

    [Fact]
    public async Task Players_become_friends_and_give_each_other_ap()
    {
        using var anna = Client();
        using var ben = Client();
        var code = (string)(await anna.Login())["user"]!["list"]![0]!["friend_code"]!;
        await ben.Login();
        var found = (await ben.Do("user/searchFriend", new { friend_code = code }))["friend"]!["list"]![0]!;
        ((int)found["id"]!).ShouldBe(anna.PlayerId);
        await ben.Do("user/requestFriend", new { friend_id = anna.PlayerId });
        ((int)(await anna.Do("character/getPhone"))["friend_status"]!["request_count"]!).ShouldBe(1);
        // The second time she answers a list that still shows his request.
        foreach (var _ in new int[2])
            ((int)(await anna.Do("user/addFriend", new { friend_id = ben.PlayerId }))["friend_add_result"]!["result"]!).ShouldBe(
                1
            );
        found = (await ben.Do("user/searchFriend", new { friend_code = code }))["friend"]!["list"]![0]!;
        ((int)found["is_friend"]!).ShouldBe(1);

        for (var day = 0; day < 2; day++, Clock.Now += TimeSpan.FromDays(1))
        {
            foreach (var _ in new int[2])
                await ben.Do("user/sendFriendAp", new { friend = new[] { new { id = anna.PlayerId } } });
            var ap = await Count(anna, Ap);
            ((int)(await anna.Do("user/getFriendAp"))["friend"]!["can_get_ap"]!).ShouldBe(0);
            (await Count(anna, Ap)).ShouldBe(ap + 1, "one from each friend on each day");
        }

        for (var day = 0; day < 32; day++, Clock.Now += TimeSpan.FromDays(1))
            await ben.Do("user/sendFriendAp", new { friend = new[] { new { id = anna.PlayerId } } });
        foreach (var claimed in new[] { 30, 4 })
        {
            var ap = await Count(anna, Ap);
            foreach (var _ in new int[3])
            {
                await anna.Do("user/getFriendAp");
                await ben.Do("user/sendFriendAp", new { friend = new[] { new { id = anna.PlayerId } } });
            }
            (await Count(anna, Ap)).ShouldBe(ap + claimed, "what is above the day's limit waits, and later gifts count, too");
            Clock.Now += TimeSpan.FromDays(1);
        }

        async Task<IEnumerable<int>> Ranking(PlainClient player) =>
            (await player.Do("user/getFriendList"))["friend"]!["list"]!.AsArray().Select(row => (int)row!["id"]!);
        (await Ranking(ben)).ShouldBe([anna.PlayerId, ben.PlayerId], ignoreOrder: true);
        await ben.Do("user/deleteFriend", new { friend_id = anna.PlayerId });
        (await Ranking(anna)).ShouldBe([anna.PlayerId]);
    }

    [Fact]
    public async Task Others_see_when_one_last_played_and_not_when_the_game_was_started()
    {
        using var anna = Client();
        using var ben = Client();
        var code = (string)(await anna.Login())["user"]!["list"]![0]!["friend_code"]!;
        await ben.Login();
        foreach (var visit in new Func<Task>[] { () => anna.Do("quest/startPart", new { part_id = 901 }), anna.Login })
        {
            Clock.Now += TimeSpan.FromHours(3);
            await visit();
            var found = (await ben.Do("user/searchFriend", new { friend_code = code }))["friend"]!["list"]![0]!;
            DateTimeOffset.Parse((string)found["last_login"]!).ShouldBe(Clock.Now);
        }
    }

    [Fact]
    public async Task Total_power_is_that_of_the_strongest_troupe()
    {
        WriteRules("start", """{ "played": { "chara_cards": 5, "memory_cards": 1, "top_rarity": 5 } }""");
        await Restart();
        using var client = Client();
        await client.Login();
        var cards = await client.Do("card/get", new { page_no = 1 });
        IEnumerable<int> Powers(string kind) =>
            from card in cards[kind]!["list"]!.AsArray()
            select card.AsObject().Where(field => field.Key.StartsWith("param_")).Sum(field => (int)field.Value!);
        var troupe = Powers("chara_card").OrderDescending().Take(3).Concat(Powers("memory_card"));
        var shown = (await client.Do("user/getFriendList"))["friend"]!["list"]![0]!["total_strenght"]!;
        ((string)shown!).ShouldBe($"{troupe.Sum():#,0}");
    }

    [Fact]
    public async Task An_account_moves_to_another_device_with_code_and_password()
    {
        using var old = Client();
        using var fresh = Client();
        var takeover = (await old.Login())["takeover"]!["list"]!;
        await old.Do("user/updateTakeoverPassword", new { password = "open sesame" });
        await fresh.Login();
        var code = (string)Row(takeover, "type", 1)["code"]!;
        object Try(string password) =>
            new
            {
                takeover_code = code,
                takeover_type = 1,
                password,
                term_id = fresh.TermId,
            };
        ((int)(await fresh.Do("user/inputTakeoverCode", Try("wrong")))["takeover_user"]!["id"]!).ShouldBe(0);
        ((int)(await fresh.Do("user/inputTakeoverCode", Try("open sesame")))["takeover_user"]!["id"]!).ShouldBe(old.PlayerId);
        await fresh.Login();
        fresh.PlayerId.ShouldBe(old.PlayerId);
    }

    [Fact]
    public async Task A_box_empties_and_the_next_one_follows()
    {
        using var client = Client();
        await client.Login();
        for (var i = 0; i < 2; i++)
        {
            await client.Do("quest/startPart", new { part_id = 901 });
            await client.Do("quest/startBattle", new { part_id = 901, team_no = 1 });
            await client.Do(
                "quest/endBattle",
                new
                {
                    part_id = 901,
                    result_type = 1,
                    score = 300,
                }
            );
        }
        var points = await Count(client, EventItem);
        points.ShouldBeGreaterThanOrEqualTo(30);
        var box = await client.Do("gacha/buyBox", new { box_id = 51, count = 3 });
        ((int)box["box_gacha_result"]!["is_finish"]!).ShouldBe(1);
        ((int)box["box_gacha"]!["box_id"]!).ShouldBe(52);
        (await Count(client, EventItem)).ShouldBe(points - 30);
        ((int)(await client.Do("ranking/getList", new { event_id = 9 }))["ranking"]!["rank"]!).ShouldBe(1);
    }
}
