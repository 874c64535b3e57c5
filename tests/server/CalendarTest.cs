using System.Text.Json.Nodes;
using GameServer;
using Shouldly;
using Xunit;

namespace Tests.Server;

/// <summary>With the game's own tables there is always something on, and somebody to meet.</summary>
public sealed class CalendarTest : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("calendar").FullName;
    readonly TestClock clock = new();
    Host host = null!;

    public async ValueTask InitializeAsync() =>
        host = await Host.StartAsync(
            new()
            {
                DataFolder = folder,
                Profile = "played",
                Time = clock,
                FirstDate = new(2025, 11, 20, 19, 0, 0, TimeSpan.Zero),
            }
        );

    public async ValueTask DisposeAsync()
    {
        await host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }

    static JsonArray Rows(JsonObject answer, string key) => answer[key]!["list"]!.AsArray();

    [Fact]
    public async Task On_every_day_of_two_rounds_one_event_runs_and_four_are_past_beside_a_sale_and_a_campaign()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        var versions = new HashSet<string>();
        for (var day = 0; day < 140; day++, clock.Now += TimeSpan.FromDays(1))
        {
            var home = await client.Do("info/getHomeData");
            var when = (string)home["server_time"]!["base_time"]!;
            versions.Add((string)home["cdn_version"]!);
            Rows(home, "release_event").Count(row => (int)row!["status"]! == 2).ShouldBe(1, when);
            Rows(await client.Do("event/getRevivalList"), "revival_event").Count.ShouldBe(4, when);
            Rows(home, "sale").ShouldNotBeEmpty(when);
            (await client.Do("quest/getChapter")).ToJsonString().ShouldContain("campaign_id", customMessage: when);
        }
        versions.Count.ShouldBe(12, "a new version for each of ten events and the yearly birthday, and no other");
    }

    [Fact]
    public async Task Townsfolk_are_suggested_accept_ask_send_ap_and_collect_points()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        var friends = Rows(await client.Do("user/getFriendList"), "friend").Count;
        var stranger = Rows(await client.Do("user/searchFriend"), "friend")[0]!;
        ((string)stranger["name"]!).ShouldNotBeEmpty();
        await client.Do("user/requestFriend", new { friend_id = (int)stranger["id"]! });
        var running = Rows(await client.Do("info/getHomeData"), "release_event").First(row => (int)row!["status"]! == 2)!;
        async Task<int> TopPoints() =>
            (int)
                Rows(await client.Do("ranking/getList", new { event_id = (int)running["id"]! }), "ranking")[0]!["ranking_list"]![
                    0
                ]!["point"]!;
        var points = await TopPoints();

        clock.Now += TimeSpan.FromDays(1);
        var list = await client.Do("user/getFriendList");
        Rows(list, "friend").Count.ShouldBe(friends + 1);
        ((int)list["friend"]!["can_get_ap"]!).ShouldBeGreaterThan(0);
        Rows(await client.Do("user/awaitingApprovalFriend"), "friend").ShouldNotBeEmpty();
        (await TopPoints()).ShouldBeGreaterThan(points);
    }
}
