namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>Base of tests that play while the Great Rising has four days left.</summary>
public abstract class GreatRisingTests(string profile) : PlayerTests(profile, start.AddDays(10))
{
    protected const int GreatRising = 2;

    static readonly DateTimeOffset start = new(2026, 8, 17, 3, 0, 0, TimeSpan.Zero);
}

/// <summary>Claims and re-runs by the game's own tables.</summary>
public sealed class EventsTests() : GreatRisingTests("played")
{
    const int Understudies = 3,
        Holiday = 5;
    const int Gem = 1,
        Ticket = 60;

    /// <summary>A card for the best of the Postman's Holiday.</summary>
    const int RankingPrize = 2019;

    Task<JsonObject> Claim(int no) =>
        Client.Send(
            "info/receiveHuntEventReward",
            new { hunt_event_reward = new[] { new { reward_id = GreatRising * 1000 + no } } }
        );

    Task<JsonObject> Start(int event_id, int item_id) => Client.Send("event/startRevivalEvent", new { event_id, item_id });

    async Task<JsonNode> Row(int event_id) =>
        (await Client.Do("event/getRevivalDetail", new { event_id }))["release_event"]!["list"]![0]!;

    [Theory]
    [InlineData(0, true)]
    [InlineData(6.9, true)]
    [InlineData(7.1, false)]
    public async Task A_reward_is_given_once_until_three_days_after_the_end(double days, bool isGiven)
    {
        Clock.Now += TimeSpan.FromDays(days);
        await Client.Do("info/getHomeData");
        var first = await Claim(0);
        ((int)first["hunt_event_reward_result"]!["status"]!).ShouldBe(isGiven ? 1 : 2);
        (first["item"]?["list"]?.AsArray().Count > 0).ShouldBe(isGiven);
        ((await Claim(0))["item"]?["list"]?.AsArray().Count > 0).ShouldBeFalse();
        PlainClient.Status(await Claim(9)).ShouldNotBe(1, "its points are not reached");
    }

    [Fact]
    public async Task What_was_earned_and_not_claimed_is_announced_on_the_last_day_and_then_comes_by_post()
    {
        async Task<JsonNode[]> List(string record) =>
            [.. (await Client.Do("info/getHomeData"))[record]!["list"]!.AsArray().Select(row => row!)];
        async Task<string[]> FromEvent() =>
            [
                .. (await List("present"))
                    .Select(present => (string)present["message"]!)
                    .Where(message => message == "For your points in The Great Rising"),
            ];
        await Claim(0);
        Clock.Now += TimeSpan.FromDays(6.5);
        (await List("toast_schedule")).ShouldContain(notice => (string)notice["title"]! == "The Great Rising");
        (await FromEvent()).ShouldBeEmpty();

        Clock.Now += TimeSpan.FromDays(0.6);
        // Of the four rewards that 600 points reach, the first was claimed.
        (await FromEvent()).Length.ShouldBe(3);
        (await List("toast_schedule")).ShouldNotContain(notice => (string)notice["title"]! == "The Great Rising");
        Clock.Now += TimeSpan.FromDays(70);
        (await FromEvent()).Length.ShouldBe(3, "they are posted once");
    }

    [Theory]
    [InlineData(1021102, 3.9, false)]
    [InlineData(1021102, 4.1, true)]
    [InlineData(1051102, 6.9, false)] // a re-run
    [InlineData(1051102, 7.1, true)]
    [InlineData(12102, 50, false)] // of the main story
    public async Task A_duel_goes_on_until_its_event_is_over_and_then_its_cost_comes_back(int part_id, double days, bool isOver)
    {
        const int stick = 30;
        await Start(Holiday, 0);
        await Client.Do("quest/startPart", new { part_id = part_id - 1 });
        await Client.Do("quest/endPart", new { part_id = part_id - 1 });
        await Client.Do("quest/startPart", new { part_id });
        var cost = await Changes(() =>
            Client.Do(
                "quest/startBattle",
                new
                {
                    part_id,
                    team_no = 1,
                    item = new[] { new { item_id = stick, count = 1 } },
                }
            )
        );
        await Client.Login();
        // The title rests open meanwhile.
        Clock.Now += TimeSpan.FromDays(days);
        var home = await Client.Do("info/getHomeData");
        ((int)home["part_save"]!["id"]!).ShouldBe(isOver ? 0 : part_id);
        var posted = home["present"]!["list"]!
            .AsArray()
            .Where(present => ((string)present!["message"]!).StartsWith("For a duel cut short", StringComparison.Ordinal));
        Owed(posted.SelectMany(Goods!).Select(thing => (thing.Item1, -thing.Item2))).ShouldBe(isOver ? cost : []);
    }

    [Fact]
    public async Task An_opening_scene_plays_on_whatever_day_of_its_event_the_player_first_comes()
    {
        async Task<bool> Plays(int scenario) =>
            (await Client.Do("info/getHomeData"))["promotion_talk"]!["list"]!
                .AsArray()
                .Any(row => (int)row!["scenario_id"]! == scenario && (int)row["is_view"]! == 0);
        (await Plays(9102)).ShouldBeFalse("the account has points of this event, so it was there before");
        Clock.Now += TimeSpan.FromDays(9);
        (await Plays(9103)).ShouldBeTrue("five days into the next event");
        const int part_id = 1031101;
        await Client.Do("quest/startPart", new { part_id });
        await Client.Do("quest/endPart", new { part_id });
        (await Plays(9103)).ShouldBeFalse("it leads to the map, which the player has found alone");
    }

    [Fact]
    public async Task A_rerun_opens_with_the_scene_before_the_map_until_the_player_knows_it()
    {
        const int opening = 9105,
            firstPart = 1051101;
        async Task<int> Opening() => (int)(await Row(Holiday))["scenario"]!["scenario_id"]!;
        async Task<JsonNode?> OnTheWay() =>
            (await Client.Do("info/getHomeData"))["promotion_talk"]!["list"]!
                .AsArray()
                .SingleOrDefault(row => (int)row!["scenario_id"]! == opening);

        (await Opening()).ShouldBe(opening);
        (await OnTheWay()).ShouldBeNull();
        await Start(Holiday, 0);
        var brokenOff = (await OnTheWay())!;
        ((int)brokenOff["is_view"]!, (int)brokenOff["is_icon_valid"]!).ShouldBe((0, 1), "it waits on the event's icon");
        await Client.Do("quest/startPart", new { part_id = firstPart });
        await Client.Do("quest/endPart", new { part_id = firstPart });
        (await Opening()).ShouldBe(0);
        ((int)(await OnTheWay())!["is_view"]!).ShouldBe(1);
    }

    [Fact]
    public async Task A_board_has_one_count_wherever_and_whenever_it_hangs()
    {
        const int board = 6,
            lateBoard = 12,
            freeLetter = 607,
            tenLetters = 2;
        await Client.Do("gacha/buy", new { mode_id = freeLetter });
        // Opened counts towards the bonuses, of which the one for 30 letters lies on this way.
        (string Place, double DaysLater, int Board, int Opened, int TensToCard, int Bonuses)[] course =
        [
            ("the event", 0, board, 1, 5, 0),
            ("late letters", 4.5, lateBoard, 11, 4, 0),
            ("re-run", 0, board, 21, 3, 1),
            ("late letters after it", 7.5, lateBoard, 31, 2, 0),
            ("the next round", 48.5, board, 0, 1, 0),
            ("its late letters", 14, lateBoard, 10, 5, 0),
            ("its re-run", 0, board, 20, 4, 1),
        ];
        foreach (var (place, daysLater, id, opened, tens, bonuses) in course)
        {
            Clock.Now += TimeSpan.FromDays(daysLater);
            if (place.EndsWith("re-run", StringComparison.Ordinal))
                PlainClient.Status(await Start(GreatRising, Ticket)).ShouldBe(1);
            var row = (await Client.Do("gacha/getList"))["gacha"]!["list"]!
                .AsArray()
                .SelectMany(kind => kind!["type_gacha"]!.AsArray())
                .Single(row => (int)row!["id"]! == id)!;
            (row["mode"]!.AsArray().Sum(mode => (int)mode!["count"]!), (int)row["mode"]![0]!["next_specify_count"]!).ShouldBe(
                (opened, tens),
                place
            );
            var result = (await Client.Do("gacha/buy", new { mode_id = id * 100 + tenLetters }))["gacha_result"]!;
            result["count_reward"]!.AsArray().Count.ShouldBe(bonuses, place);
            if (tens == 1)
                result["lot"]!
                    .AsArray()
                    .ShouldContain(letter =>
                        (int)letter!["card_type"]! == 1 && Host.game.Tables.Card(1, (int)letter["card_id"]!)!.rarity == 5
                    );
        }
    }

    [Fact]
    public async Task A_rerun_tells_its_own_rules_before_it_starts_too()
    {
        async Task<string> Rules() => (await Row(GreatRising))["text"]!.ToJsonString();
        // The points of the run before can still be claimed.
        Clock.Now += TimeSpan.FromDays(5);
        var before = await Rules();
        PlainClient.Status(await Start(GreatRising, 0)).ShouldBe(1);
        (await Rules()).ShouldBe(before);
    }

    [Fact]
    public async Task A_rerun_is_free_once_has_no_ranking_and_then_takes_a_ticket_or_gems()
    {
        PlainClient.Status(await Start(Holiday, 0)).ShouldBe(1);
        (await Row(Holiday))["ranking"]!["reward"]!.AsArray().ShouldBeEmpty();
        (await Client.Do("info/getTargetAccess", new { card_id = RankingPrize }))
            .ToJsonString()
            .ShouldNotContain(
                $"\"access_type\":{(int)TaAccessType.Ranking},",
                customMessage: "nothing leads to a ranking that is not there"
            );
        PlainClient.Status(await Start(Holiday, Gem)).ShouldNotBe(1, "it is running");

        Clock.Now += TimeSpan.FromDays(6);
        ((int)(await Row(Holiday))["status"]!).ShouldBe((int)EventStatus.RevivalRelease);
        Clock.Now += TimeSpan.FromDays(2);
        ((int)(await Row(Holiday))["status"]!).ShouldBe((int)EventStatus.RevivalClose);
        PlainClient.Status(await Start(Holiday, 0)).ShouldNotBe(1);
        PlainClient.Status(await Start(Holiday, Ticket)).ShouldBe(1);

        Clock.Now += TimeSpan.FromDays(8);
        PlainClient.Status(await Start(Holiday, Ticket)).ShouldNotBe(1, "the only ticket is spent");
        PlainClient.Status(await Start(Holiday, Gem)).ShouldBe(1);
    }

    [Fact]
    public async Task An_events_featured_cards_are_got_there_first_even_while_another_event_has_them_too()
    {
        await Start(Holiday, 0);
        var access = (await Row(Holiday))["appeal_card"]!["target_access"]!["target"]!.AsArray();
        var boards = access
            .Where(target => (int)target!["target_type"]! == (int)TaTargetType.Card)
            .Select(target => (int)target!["access"]![0]!["id"]!);
        boards.Select(id => Host.game.Tables.Find<MasterGacha.List>(id)?.event_id).Distinct().ShouldBe([Holiday]);
    }

    [Fact]
    public async Task A_rerun_gives_way_when_its_event_comes_round()
    {
        await Start(Understudies, 0);
        Clock.Now += TimeSpan.FromDays(5);
        var row = await Row(Understudies);
        ((int)row["status"]!).ShouldBe(2);
        ((string)row["end"]!).ShouldStartWith("2026-09-14");

        Clock.Now += TimeSpan.FromDays(15);
        PlainClient.Status(await Start(Understudies, 0)).ShouldBe(1, "the first re-run was cut short");
    }

    [Fact]
    public async Task After_each_run_an_event_is_news_among_the_reruns()
    {
        async Task<int> Viewed() =>
            (int)
                (await Client.Do("event/getRevivalList"))["revival_event"]!["list"]!
                    .AsArray()
                    .Single(row => (int)row!["event_id"]! == Holiday)!["is_view"]!;

        await Client.Do("event/viewRevival", new { event_list = new[] { new { id = Holiday } } });
        Clock.Now += TimeSpan.FromDays(20);
        (await Viewed()).ShouldBe(1);
        Clock.Now += TimeSpan.FromDays(30);
        (await Viewed()).ShouldBe(0);
    }

    [Fact]
    public async Task News_that_was_read_is_new_again_when_its_event_comes_round()
    {
        const int info_id = 33;
        async Task<int> IsNew() =>
            (int)
                (await Client.Do("info/getHomeData"))["info"]!["list"]!.AsArray().Single(row => (int)row!["id"]! == info_id)![
                    "is_new"
                ]!;

        await Client.Do("info/viewInfo", new { info_id });
        (await IsNew()).ShouldBe(0);
        Clock.Now += TimeSpan.FromDays(70);
        (await IsNew()).ShouldBe(1);
    }
}

/// <summary>The first evening during an event, from the end of the opening road on.</summary>
public sealed class EventNewsTests() : GreatRisingTests("new")
{
    const int Lost = 2,
        Won = 1;

    /// <summary>Takes each lesson as learned before its duel, as the client does.</summary>
    async Task Dance(int part_id, int result_type)
    {
        await Client.Do("quest/startPart", new { part_id });
        await Client.Do(
            "quest/startBattle",
            new
            {
                part_id,
                team_no = 1,
                tutorial_type = 2,
                tutorial_step = 19,
            }
        );
        await Client.Do(
            "quest/endBattle",
            new
            {
                part_id,
                result_type,
                score = 1000000,
            }
        );
    }

    [Fact]
    public async Task News_and_links_of_an_event_come_with_its_icon_after_the_last_lesson_is_won()
    {
        async Task<int> Told()
        {
            var info = (await Client.Do("info/getHomeData"))["info"]!;
            return info["list"]!.AsArray().Count(row => (int)row!["id"]! is 33 or 34)
                + info["url"]!.AsArray().Count(row => (int)row!["id"]! == 104);
        }

        await Client.Do("info/getHomeData", new { tutorial_type = 1, tutorial_step = 19 });
        await Dance(11104, Won);
        await Client.Do("quest/startPart", new { part_id = 11105 });
        await Client.Do("quest/endPart", new { part_id = 11105 });
        await Dance(11106, Lost);
        (await Told()).ShouldBe(0);
        await Dance(11106, Won);
        (await Told()).ShouldBe(3);
    }
}

/// <summary>Duels of the Great Rising for a player who owns its featured card, during the days of its boost and after them.</summary>
public sealed class EventDuelTests() : GreatRisingTests("veteran")
{
    /// <summary>The result of a duel that takes so many days.</summary>
    async Task<JsonNode> Win(int days = 0)
    {
        const int story = 1021101,
            duel = 1021102;
        await Client.Do("quest/startPart", new { part_id = story });
        await Client.Do("quest/endPart", new { part_id = story });
        await Client.Do("quest/startPart", new { part_id = duel });
        await Client.Do("quest/startBattle", new { part_id = duel, team_no = 1 });
        Clock.Now += TimeSpan.FromDays(days);
        var end = await Client.Do(
            "quest/endBattle",
            new
            {
                part_id = duel,
                result_type = 1,
                score = 1000000,
            }
        );
        return end["battle_result"]!["list"]![0]!;
    }

    [Theory]
    [InlineData(0, 150)]
    [InlineData(3, 100)]
    public async Task The_featured_card_adds_a_fifth_that_the_result_tells_apart_from_the_boost(int days, int boost)
    {
        Clock.Now += TimeSpan.FromDays(days);
        var result = await Win();
        ((int)result["hunt_boost_rate"]!).ShouldBe(boost);
        var hunted = result["reward"]!.AsArray().Single(reward => (int)reward!["special_drop_count"]! > 0)!;
        var fromCard = (int)hunted["special_drop_count"]!;
        var plain = Math.Ceiling(((int)hunted["count"]! - fromCard) * 100.0 / boost);
        fromCard.ShouldBe((int)plain / 5);
    }

    [Fact]
    public async Task A_duel_that_outlasts_its_event_brings_no_points_and_no_items_that_look_like_them()
    {
        const int points = 62;
        (await Win())["reward"]!.AsArray().ShouldContain(reward => (int)reward!["id"]! == points);
        (await Win(days: 5))["reward"]!.AsArray().ShouldNotContain(reward => (int)reward!["id"]! == points);
    }
}

/// <summary>A player who has more points than the last listed reward asks for.</summary>
public sealed class EncoreTests() : GreatRisingTests("veteran")
{
    [Theory]
    [InlineData(7.1, "the time to claim is over")]
    [InlineData(70, "the next run has begun")]
    public async Task All_that_the_points_have_earned_comes_by_post(double days, string reason)
    {
        var hunt = (await Client.Do("event/getRevivalDetail", new { event_id = 2 }))["release_event"]!["list"]![0]!["hunt"]!;
        var reached = hunt["reward"]!
            .AsArray()
            .SelectMany(page => page!["page_reward"]!.AsArray())
            .Where(reward => (int)reward!["need_point"]! <= (int)hunt["point"]!)
            .ToList();
        ((int)reached[^1]!["need_point"]!).ShouldBe((int)hunt["point"]!, "the last one is reached to the point");

        Clock.Now += TimeSpan.FromDays(days);
        var presents = (await Client.Do("info/getHomeData"))["present"]!["list"]!
            .AsArray()
            .Where(present => (string)present!["title"]! == "Point rewards")
            .ToList();
        Owed(presents.SelectMany(Goods!)).ShouldBe(Owed(reached.SelectMany(Goods!)), reason);
        presents.ShouldAllBe(present => (string?)present!["limit_time"] == "", "they wait also for who stays away for months");
    }

    [Fact]
    public async Task Repeating_rewards_are_given_and_never_run_out()
    {
        async Task<JsonNode> Hunt() =>
            (await Client.Do("event/getRevivalDetail", new { event_id = GreatRising }))["release_event"]!["list"]![0]!["hunt"]!;
        var hunt = await Hunt();
        var repeated = hunt["reward"]!
            .AsArray()
            .SelectMany(page => page!["page_reward"]!.AsArray())
            .Where(reward => (int)reward!["is_loop"]! == 1)
            .Select(reward => (Id: (int)reward!["hunt_event_reward_id"]!, Points: (int)reward["need_point"]!))
            .ToList();
        var reached = repeated.Single(reward => reward.Points == (int)hunt["point"]!);
        repeated[^1].Points.ShouldBeGreaterThan((int)hunt["point"]!);

        var claim = new { hunt_event_reward = new[] { new { reward_id = reached.Id } } };
        (await Client.Do("info/receiveHuntEventReward", claim))["item"]!["list"]!.AsArray().ShouldNotBeEmpty();
    }
}
