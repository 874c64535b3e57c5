namespace Tests.Server;

using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

public sealed class WeekQuestTests : ServerTests
{
    [Fact]
    public async Task Home_tells_of_a_newly_opened_difficulty_and_of_days_when_all_is_open()
    {
        WriteRules("weekquest", """{ "all_open": { "first": 1, "last": 3 }, "gates": { "2": 111 } }""");
        await Restart();
        using var client = Client();
        await client.Login();
        async Task<(int New, int Full)> Icon()
        {
            var save = (await client.Do("info/getHomeData"))["week_quest_save"]!;
            return ((int)save["is_new_open"]!, (int)save["is_full_open"]!);
        }

        (await Icon()).ShouldBe((0, 1));
        const int easyOnMonday = 2;
        await client.Do("weekQuest/start", new { week_quest_id = easyOnMonday });
        await client.Do("weekQuest/end", new { week_quest_id = easyOnMonday, success_count = 3 });
        (await Icon()).ShouldBe((0, 1));

        await client.Do("system/stepTutorial", new { tutorial_type = 1, tutorial_step = 19 });
        await client.Do("quest/startPart", new { part_id = 111 });
        await client.Do("quest/startBattle", new { part_id = 111, team_no = 1 });
        var won = new
        {
            part_id = 111,
            result_type = 1,
            score = 250,
        };
        var cleared = await client.Do("quest/endBattle", won);
        const int harderRequests = 19;
        cleared["notice_toast"]!["list"]!.AsArray().ShouldContain(notice => (int)notice!["type"]! == harderRequests);
        (await Icon()).ShouldBe((1, 1));
        Clock.Now += TimeSpan.FromDays(7);
        (await Icon()).ShouldBe((1, 0));
        await client.Do("weekQuest/viewUnlock", new { week_no = 1, difficulty_type = 2 });
        (await Icon()).ShouldBe((0, 0));
    }
}

/// <summary>What orders cost and pay by the game's own tables, on Wednesdays.</summary>
public sealed class OrderTests() : PlayerTests("played", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Theory]
    [InlineData(0, 1)]
    [InlineData(14, 1)] // a day of cheap AP
    [InlineData(35, 2)] // a day of double rewards
    public async Task Each_order_takes_weekly_AP_and_pays_and_what_is_bought_adds_up(int days, int rate)
    {
        Clock.Now += TimeSpan.FromDays(days);
        const int week_quest_id = 31,
            flourish = 41;
        async Task<(int Ap, int Price)> Look()
        {
            var map = (await Client.Do("weekQuest/getList"))["week_quest_map"]!;
            return ((int)map["week_ap"]!, (int)map["week_ap_recovery_cost"]!);
        }
        async Task Fulfil(int success_count)
        {
            await Client.Do("weekQuest/start", new { week_quest_id });
            await Client.Do("weekQuest/end", new { week_quest_id, success_count });
        }
        Task Skip(int count) => Client.Do("weekQuest/quickClear", new { week_quest_id, count });
        Task Buy(int quantity) => Client.Do("weekQuest/resetCount", new { quantity });

        var perSkip = Host.game.Rules.Setting(ServerSettingType.WeekQuestSkipCost);
        var (full, perAp) = await Look();
        (string What, Func<Task> Deed, int Gems, int Flourishes, int Ap)[] evening =
        [
            ("played", () => Fulfil(3), 0, 3, full - 1),
            ("two skipped together", () => Skip(2), -2 * perSkip, 2 * 3, full - 3),
            ("an AP bought", () => Buy(1), -perAp, 0, full - 2),
            ("two more", () => Buy(2), -2 * perAp, 0, full),
            ("a third of it done", () => Fulfil(1), 0, 1, full - 1),
        ];
        foreach (var it in evening)
        {
            (await Changes(it.Deed)).ShouldBe(Owed(Item(Gem, it.Gems), Item(flourish, rate * it.Flourishes)), it.What);
            (await Look()).Ap.ShouldBe(it.Ap, it.What);
        }
    }

    [Fact]
    public async Task Vip_skips_for_no_gems_and_once_it_is_over_none_are_taken_unasked()
    {
        const int week_quest_id = 31,
            flourish = 41;
        await Client.Do("weekQuest/start", new { week_quest_id });
        await Client.Do("weekQuest/end", new { week_quest_id, success_count = 3 });
        Task SkipAsVip() =>
            Client.Send(
                "weekQuest/quickClear",
                new
                {
                    week_quest_id,
                    count = 1,
                    skip_type = 1,
                }
            );

        await JoinVip();
        (await Changes(SkipAsVip)).ShouldBe(Owed(Item(flourish, 3)));
        Clock.Now += TimeSpan.FromDays(42);
        (await Changes(SkipAsVip)).ShouldBeEmpty();
        ((int)(await Client.Do("weekQuest/getList"))["player"]!["list"]![0]!["is_vip"]!).ShouldBe(0);
    }

    [Fact]
    public async Task A_student_has_new_words_for_each_result_of_an_evening()
    {
        async Task<string> WordsAfter(int success_count)
        {
            const int week_quest_id = 31;
            await Client.Do("weekQuest/start", new { week_quest_id });
            var end = await Client.Do("weekQuest/end", new { week_quest_id, success_count });
            return (string)end["week_quest_result"]!["text"]!;
        }

        var words = new List<string>();
        foreach (var success_count in new[] { 3, 0, 3, 0, 3 })
            words.Add(await WordsAfter(success_count));
        words.ShouldBeUnique();
    }
}

/// <summary>The orders of a Wednesday for a player whose story has opened all of them.</summary>
public sealed class HardOrderTests() : PlayerTests("veteran", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task Each_difficulty_opens_the_next_and_the_hardest_pays_twice()
    {
        foreach (var (week_quest_id, each) in ((int, int)[])[(31, 1), (32, 1), (33, 2)])
        {
            var rewards = Host.game.Tables.Get<MasterWeekQuest.List>(week_quest_id).reward;
            var changes = await Changes(async () =>
            {
                await Client.Do("weekQuest/start", new { week_quest_id });
                await Client.Do("weekQuest/end", new { week_quest_id, success_count = 3 });
            });
            changes.ShouldBe(Owed(rewards.Select(reward => Item(reward.item_id, 3 * each))), $"order {week_quest_id}");
        }
    }
}
