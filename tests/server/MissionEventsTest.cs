using System.Text.Json.Nodes;
using GameServer;
using Shouldly;
using Xunit;

namespace Tests.Server;

/// <summary>The game's own mission of spending, through two runs of its event.</summary>
public sealed class MissionEventsTest
{
    const int Spending = 34,
        TenGems = 3401,
        HundredGems = 3402;

    [Fact]
    public async Task An_event_mission_counts_only_while_it_runs_and_pays_until_its_rewards_expire()
    {
        var folder = Directory.CreateTempSubdirectory("missions").FullName;
        var clock = new TestClock();
        var host = await Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = "played",
                Time = clock,
                FirstDate = new(2027, 1, 17, 19, 0, 0, TimeSpan.Zero),
            }
        );
        try
        {
            using var client = new PlainClient(host.BaseUrl);
            await client.Login();
            Task Spend(int gems) => client.Do("shop/supply", new { type = 2, quantity = gems });
            async Task<int?> Spent() =>
                (int?)
                    (await client.Do("info/getMissionList"))["mission"]!["list"]!
                        .AsArray()
                        .SingleOrDefault(row => (int)row!["mission_id"]! == Spending)
                        ?["progress_value"];
            async Task<JsonNode> Claim(int order) =>
                (await client.Do("info/receiveMission", new { mission = new[] { new { mission_order_id = order } } }))[
                    "mission_result"
                ]!;

            await Spend(100);
            clock.Now += TimeSpan.FromDays(1);
            await Spend(5);
            (await Spent()).ShouldBe(100);
            (await Claim(TenGems))["list"]!.AsArray().Count.ShouldBe(1);

            clock.Now += TimeSpan.FromDays(3);
            (await Spent()).ShouldBeNull();
            var late = await Claim(HundredGems);
            ((int)late["is_ok"]!).ShouldBe(2);
            late["list"]!.AsArray().ShouldBeEmpty();

            clock.Now += TimeSpan.FromDays(14);
            (await Spent()).ShouldBe(0);
            await Spend(10);
            (await Claim(TenGems))["list"]!.AsArray().Count.ShouldBe(1);
        }
        finally
        {
            await host.StopAsync();
            Directory.Delete(folder, recursive: true);
        }
    }
}
