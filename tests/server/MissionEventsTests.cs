namespace Tests.Server;

using System.Text.Json.Nodes;
using Shouldly;
using Xunit;

/// <summary>The game's own missions: what they count, announce and pay.</summary>
public sealed class MissionEventsTests() : PlayerTests("played", new(2027, 1, 17, 19, 0, 0, TimeSpan.Zero))
{
    const int SpendingTab = 8,
        Spending = 34,
        TenGems = 3401,
        HundredGems = 3402;

    async Task<string[]> Titles(string record) =>
        [.. (await Client.Do("info/getHomeData"))[record]!["list"]!.AsArray().Select(row => (string)row!["title"]!)];

    [Fact]
    public async Task An_event_mission_counts_only_while_it_runs_and_pays_until_its_rewards_expire()
    {
        Task Spend(int gems) => Client.Do("shop/supply", new { type = 2, quantity = gems });
        async Task<int?> Spent() =>
            (int?)
                (await Client.Do("info/getMissionList"))["mission"]!["list"]!
                    .AsArray()
                    .SingleOrDefault(row => (int)row!["mission_id"]! == Spending)
                    ?["progress_value"];
        async Task<JsonNode> Claim(int order) =>
            (await Client.Do("info/receiveMission", new { mission = new[] { new { mission_order_id = order } } }))[
                "mission_result"
            ]!;

        async Task<bool> IsMarkedNew() =>
            (await Client.Do("info/getMissionList"))["mission"]!["tab"]!
                .AsArray()
                .Any(tab => (int)tab!["mission_tab_id"]! == SpendingTab && (int)tab["is_new"]! == 1);

        await Spend(40);
        await Spend(60);
        (await IsMarkedNew()).ShouldBeTrue();
        Clock.Now += TimeSpan.FromDays(1);
        await Spend(5);
        (await Spent()).ShouldBe(100);
        (await IsMarkedNew()).ShouldBeFalse();
        (await Claim(TenGems))["list"]!.AsArray().Count.ShouldBe(1);

        Clock.Now += TimeSpan.FromDays(3);
        (await Spent()).ShouldBeNull();
        var late = await Claim(HundredGems);
        ((int)late["is_ok"]!).ShouldBe(2);
        late["list"]!.AsArray().ShouldBeEmpty();

        Clock.Now += TimeSpan.FromDays(14);
        (await Spent()).ShouldBe(0);
        await Spend(10);
        (await Claim(TenGems))["list"]!.AsArray().Count.ShouldBe(1);
    }

    [Fact]
    public async Task The_tab_of_an_ended_event_is_left_only_to_those_who_took_part()
    {
        const int jobs = 6;
        async Task<int[]> Tabs() =>
            [
                .. (await Client.Do("info/getMissionTabList"))["mission_tab"]!["list"]!
                    .AsArray()
                    .Select(tab => (int)tab!["mission_tab_id"]!),
            ];
        await Client.Do("shop/supply", new { type = 2, quantity = 10 });
        (await Tabs()).ShouldContain(jobs);
        Clock.Now += TimeSpan.FromDays(2);
        (await Tabs()).ShouldNotContain(jobs);
        (await Tabs()).ShouldContain(SpendingTab);
    }

    [Fact]
    public async Task What_a_friend_does_counts_in_a_mission_of_the_whole_town()
    {
        const int allHands = 32,
            job_id = 1;
        static async Task<int> Together(PlainClient client) =>
            (await client.Do("info/getMissionList"))["mission"]!["list"]!
                .AsArray()
                .Where(row => (int)row!["mission_id"]! == allHands)
                .Sum(row => (int)row!["progress_value"]!);
        using var friend = new PlainClient(Host.BaseUrl);
        await friend.Login();
        foreach (var client in new[] { friend, Client })
            await client.Do("info/setJob", new { job_id, character = new[] { new { character_id = 1 } } });
        Clock.Now += TimeSpan.FromHours(1);
        var before = await Together(Client);
        foreach (var client in new[] { friend, Client })
            await client.Do("info/receiveJob", new { job_id });
        (await Together(Client), await Together(friend)).ShouldBe((before + 2, before + 2));
    }

    [Fact]
    public async Task Home_calls_a_mission_of_the_whole_town_like_its_tab()
    {
        (await Titles("event_icon")).ShouldContain("All Hands");
        Clock.Now += TimeSpan.FromDays(1);
        (await Titles("event_icon")).ShouldContain("Lanterns");
    }

    [Theory]
    [InlineData(4, "what is left when the time to claim is over")]
    [InlineData(18, "the next run has begun meanwhile")]
    public async Task Rewards_of_an_event_mission_that_nobody_claimed_come_by_post(int days, string reason)
    {
        await Client.Do("shop/supply", new { type = 2, quantity = 100 });
        Clock.Now += TimeSpan.FromDays(2);
        (await Titles("toast_schedule")).ShouldContain("Market days");
        Clock.Now += TimeSpan.FromDays(days - 2);
        (await Titles("present")).Count(title => title == "Mission rewards").ShouldBe(3, reason);
        (await Titles("toast_schedule")).ShouldNotContain("Market days");
    }

    [Fact]
    public async Task A_part_that_a_mission_waits_for_is_announced_when_it_is_cleared()
    {
        const int nextStory = 12101,
            missionDone = 12;
        await Client.Do("quest/startPart", new { part_id = nextStory });
        var end = await Client.Do("quest/endPart", new { part_id = nextStory });
        ((int?)end["notice_toast"]?["list"]![0]!["type"]).ShouldBe(missionDone);
    }
}
