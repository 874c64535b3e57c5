namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network;
using Shouldly;
using Xunit;

/// <summary>With the game's own tables there is always something on, and somebody to meet.</summary>
public sealed class CalendarTests : IAsyncLifetime
{
    static readonly JsonNode table = JsonNode.Parse(
        File.ReadAllText(Path.Combine(Pack.Source.FindRoot(), ".build", "tables", "master_event.json"))
    )!;
    static readonly JsonNode round = table["rounds"]!.AsArray()[^1]!;
    static readonly int events = round["events"]!.AsArray().Count,
        days = events * (int)round["days"]!;

    /// <summary>The evening on which the latest round begins again: by then each event has run.</summary>
    static readonly DateTimeOffset first = round["from"]!.GetValue<DateTimeOffset>().AddDays(days).AddHours(16);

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
                FirstDate = first,
            }
        );

    public async ValueTask DisposeAsync()
    {
        await host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }

    static JsonArray Rows(JsonObject answer, string key) => answer[key]!["list"]!.AsArray();

    /// <summary>A round of three events, two days each; a fourth is put second in the round that begins on the third day of the new year.</summary>
    static JsonArray Dated(bool isFourthAdded, DateTimeOffset now, string birthday = "09-02")
    {
        static JsonObject Round(DateTimeOffset from, params int[] events) =>
            new()
            {
                ["from"] = from,
                ["days"] = 2,
                ["events"] = new JsonArray([.. events.Select(id => JsonValue.Create(id))]),
            };
        var table = new JsonObject
        {
            ["rounds"] = new JsonArray(Round(new(2026, 12, 4, 3, 0, 0, TimeSpan.Zero), 1, 2, 3)),
            ["list"] = new JsonArray([
                .. Enumerable
                    .Range(1, isFourthAdded ? 4 : 3)
                    .Select(id => new JsonObject
                    {
                        ["id"] = id,
                        ["type"] = (int)EventType.CharacterBirthDay,
                        ["birthday"] = $"2000-{birthday} 12:00:00 +00:00",
                    }),
            ]),
        };
        if (isFourthAdded)
            table["rounds"]!.AsArray().Add(Round(new(2027, 1, 3, 3, 0, 0, TimeSpan.Zero), 1, 4, 2, 3));
        Calendar.Turn(table, now);
        return table["list"]!.AsArray();
    }

    [Fact]
    public void An_added_event_begins_with_the_next_round_and_moves_nothing_that_runs_before_it()
    {
        static string Dates(JsonNode? row) => $"{row!["id"]} {row["start"]} {row["end"]}";
        static int[] On(JsonArray rows, DateTimeOffset now) =>
            [
                .. rows.Where(row => Wire.Date((string?)row!["start"]) <= now && now < Wire.Date((string?)row["end"]))
                    .Select(row => (int)row!["id"]!),
            ];
        var change = new DateTimeOffset(2027, 1, 3, 3, 0, 0, TimeSpan.Zero);
        for (var now = change.AddDays(-10); now < change; now = now.AddHours(5))
            Dated(true, now).Take(3).Select(Dates).ShouldBe(Dated(false, now).Select(Dates));

        Enumerable
            .Range(-3, 11)
            .SelectMany(round => On(Dated(true, change.AddDays(round * 2)), change.AddDays(round * 2)))
            .ShouldBe([1, 2, 3, 1, 4, 2, 3, 1, 4, 2, 3]);
        var unborn = Dated(true, change)[3]!;
        unborn["start"]!.ToString().ShouldBe("2027-01-05 03:00:00 +00:00");
        unborn["next_start"]!.ToString().ShouldBe(unborn["start"]!.ToString(), "it is announced before its first run");
    }

    [Theory]
    [InlineData("12-30", true)]
    [InlineData("12-31", true)]
    [InlineData("01-01", false)] // the run ends that morning
    public void An_event_is_a_birthday_only_while_a_run_lasts_that_the_day_falls_into(string birthday, bool isParty)
    {
        var start = new DateTimeOffset(2026, 12, 30, 3, 0, 0, TimeSpan.Zero);
        Enumerable
            .Range(-9, 20)
            .Where(day => (int)Dated(false, start.AddDays(day), birthday)[1]!["type"]! == (int)EventType.CharacterBirthDay)
            .ShouldBe(isParty ? [0, 1] : []);
    }

    [Theory]
    [InlineData("2027-03-27 13:00:00 +01:00", "Europe/Berlin", 2)]
    [InlineData("2027-10-30 14:00:00 +02:00", "Europe/Berlin", 3)]
    [InlineData("2027-07-01 13:00:00 +01:00", "Europe/Berlin", 3)] // a computer that keeps to winter time
    [InlineData("2027-03-27 13:00:00 +01:00", "nowhere", 3)]
    public void A_day_turns_at_four_by_the_players_clock_also_when_summer_time_begins_or_ends_in_between(
        string login,
        string zone,
        int hour
    )
    {
        var noon = DateTimeOffset.Parse(login, System.Globalization.CultureInfo.InvariantCulture);
        var today = new Today();
        today.SetClock(login, zone);
        today.Day = today.DayOf(noon);
        today.End.ShouldBe(noon.AddHours(12 + hour));
        today.DayOf(today.End.AddSeconds(-1)).ShouldBe(today.Day);
        today.DayOf(today.End).ShouldBe(today.Day + 1);
    }

    [Fact]
    public async Task On_every_day_of_two_rounds_one_event_runs_and_the_others_are_past_beside_a_sale_and_a_campaign()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        var versions = new HashSet<string>();
        for (var day = 0; day < 2 * days; day++, clock.Now += TimeSpan.FromDays(1))
        {
            var home = await client.Do("info/getHomeData");
            var when = (string)home["server_time"]!["base_time"]!;
            versions.Add((string)home["cdn_version"]!);
            Rows(home, "release_event").Count(row => (int)row!["status"]! == 2).ShouldBe(1, when);
            Rows(await client.Do("event/getRevivalList"), "revival_event").Count.ShouldBe(events - 1, when);
            Rows(home, "sale").ShouldNotBeEmpty(when);
            (await client.Do("quest/getChapter")).ToJsonString().ShouldContain("campaign_id", customMessage: when);
        }
        var last = first.AddDays(2 * days - 1);
        var yearly = table["list"]!
            .AsArray()
            .Count(row =>
                row!["yearly"] != null && Calendar.LatestAnniversary(Wire.Date((string?)row["start"])!.Value, last) > first
            );
        versions.Count.ShouldBe(2 * events + yearly, "a new version for each event and each yearly day, and no other");
    }

    [Fact]
    public async Task Townsfolk_are_suggested_accept_ask_send_ap_and_collect_points()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        var friends = Rows(await client.Do("user/getFriendList"), "friend").Count;
        async Task<List<int>> Suggested() =>
            [.. Rows(await client.Do("user/searchFriend"), "friend").Select(row => (int)row!["id"]!)];
        var first = await Suggested();
        clock.Now += TimeSpan.FromSeconds(1);
        (await Suggested()).Except(first).ShouldNotBeEmpty("another look brings other people");
        var stranger = Rows(await client.Do("user/searchFriend"), "friend")[0]!;
        ((string)stranger["name"]!).ShouldNotBeEmpty();
        await client.Do("user/requestFriend", new { friend_id = (int)stranger["id"]! });
        var running = Rows(await client.Do("info/getHomeData"), "release_event").First(row => (int)row!["status"]! == 2)!;
        async Task<JsonArray> Standings() =>
            Rows(await client.Do("ranking/getList", new { event_id = (int)running["id"]! }), "ranking")[0]![
                "ranking_list"
            ]!.AsArray();
        async Task<int> TopPoints() => (int)(await Standings())[0]!["point"]!;
        var points = await TopPoints();
        (await Standings())
            .DistinctBy(row => ((int)row!["frame_id"]!, (int)row["is_vip"]!))
            .Count()
            .ShouldBeGreaterThan(2, "some have a frame, some are VIPs");

        clock.Now += TimeSpan.FromDays(1);
        var list = await client.Do("user/getFriendList");
        Rows(list, "friend").Count.ShouldBe(friends + 1);
        ((int)list["friend"]!["can_get_ap"]!).ShouldBeGreaterThan(0);
        Rows(await client.Do("user/awaitingApprovalFriend"), "friend").ShouldNotBeEmpty();
        (await TopPoints()).ShouldBeGreaterThan(points);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(75)] // the event has come round
    public async Task Who_came_on_the_first_evening_only_gets_the_prize_of_the_final_standings(int daysAway)
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        clock.Now += TimeSpan.FromDays(daysAway);
        var gems =
            from present in Rows(await client.Do("info/getHomeData"), "present")
            where (string)present!["title"]! == "Ranking rewards"
            from item in present["reward_item"]!.AsArray()
            where (int)item!["item_id"]! == ItemId.Premium
            select (int)item["count"]!;
        gems.ShouldBe([150]);
    }

    [Fact]
    public async Task Friends_were_last_here_at_other_hours_each_evening_within_a_day_of_their_ap_and_just_now_when_they_accept()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        var stranger = (int)Rows(await client.Do("user/searchFriend"), "friend")[0]!["id"]!;
        var hours = new List<(int Friend, int Ago)>();
        for (var evening = 0; evening < 5; evening++, clock.Now += TimeSpan.FromDays(1))
        {
            var strangers = Rows(await client.Do("user/searchFriend"), "friend");
            strangers.DistinctBy(row => (int)row!["set_icon_collection_id"]!).Count().ShouldBeGreaterThan(strangers.Count / 3);
            var list = await client.Do("user/getFriendList");
            var now = Wire.Date((string)list["server_time"]!["base_time"]!)!.Value;
            var away = Rows(list, "friend")
                .Where(row => (int)row!["id"]! != client.PlayerId)
                .ToDictionary(row => (int)row!["id"]!, row => now - Wire.Date((string?)row!["last_login"])!.Value);
            away.Values.ShouldAllBe(ago => ago >= TimeSpan.Zero && ago < TimeSpan.FromDays(3));
            ((int)list["friend"]!["can_get_ap"]!).ShouldBe(away.Values.Count(ago => ago < TimeSpan.FromDays(1)));
            await client.Do("user/getFriendAp");
            hours.AddRange(away.Select(friend => (friend.Key, (int)friend.Value.TotalHours)));
            if (evening == 0)
                await client.Do("user/requestFriend", new { friend_id = stranger });
            else if (evening == 1)
                away[stranger].ShouldBeLessThan(TimeSpan.FromMinutes(1));
        }
        foreach (var friend in hours.GroupBy(entry => entry.Friend))
            friend.Distinct().Count().ShouldBeGreaterThan(2);
    }
}
