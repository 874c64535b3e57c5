namespace Tests.Content;

using System.Text.Json.Nodes;
using GameServer;
using Shouldly;
using Tests.Server;
using Xunit;

/// <summary>The game's own missions, worked on evening by evening.</summary>
public sealed class MissionsPlayedTests
{
    const int Received = 2;
    const int Month = 30;
    const int Daily = 1;
    const int Buying = 33;
    const int RankOrderOfPageTwo = 219;
    static readonly int[] pages = [2, 3, 4];

    [Fact]
    public async Task A_month_of_evenings_finishes_the_pages_in_turn_and_gets_something_from_every_mission()
    {
        await using var season = await Season.Begin(seed: 2);
        await season.PlayPrologue();
        var early = await season.Send(
            "info/receiveMission",
            new { mission = new[] { new { mission_order_id = RankOrderOfPageTwo } } }
        );
        PlainClient.Status(early).ShouldBe(-9);

        var missions = new Dictionary<int, JsonArray>();
        var rewarding = new HashSet<int>();
        while (season.Days.Count < Month)
        {
            await season.PlayEvening();
            foreach (var mission in (await season.Send("info/getMissionList"))["mission"]!["list"]!.AsArray())
                missions[(int)mission!["mission_id"]!] = mission["order"]!.AsArray();
            rewarding.UnionWith(missions.Keys.Where(id => missions[id].Any(IsReceived)));
        }
        pages.SelectMany(page => missions[page]).ShouldAllBe(order => IsReceived(order));
        // This player buys nothing, and the day has turned when the daily list is read.
        missions.Keys.Except(rewarding).ShouldBeSubsetOf([Daily, Buying]);

        var kinds = season
            .Orders.GroupBy(order => (Deed)order.order_type)
            .Where(kind => !kind.Any(order => season.Player.Claimed.Contains(order.order_id)))
            .Select(kind => kind.Key);
        kinds.ShouldBe([Deed.PremiumBought, Deed.FriendAp], ignoreOrder: true, "whatever else orders ask for is counted");
    }

    static bool IsReceived(JsonNode? order) => (int)order!["mission_status"]! == Received;
}
