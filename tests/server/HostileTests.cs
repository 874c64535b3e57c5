/*
 * Sends the server requests that are senseless, stalled, crowded or out of turn, and checks that
 * it answers, goes on serving others and gives nothing away. Client() supplies the callers, while
 * the test of turns between players calls Host.ledger.Run directly. Options sets the host's limit
 * on connections and passes its refusals to hearRefusal, where a test can listen. Wealth turns a
 * player's goods into text, so that two moments can be compared.
 */
namespace Tests.Server;

using System.Net.Sockets;
using System.Text.Json.Nodes;
using GameServer;
using Shouldly;
using Xunit;

public sealed class HostileTests : ServerTests
{
    protected override string Profile => "played";

    /// <summary>
    /// The delegate in Options reads this field at each refusal, so a test can set it after the
    /// host has started; while it is null, refusals go unheard.
    /// </summary>
    Action<string>? hearRefusal;

    // All callers of these tests come from one machine.
    protected override HostOptions Options =>
        base.Options with
        {
            ConnectionsPerAddress = 1000,
            ReportRefusal = why => hearRefusal?.Invoke(why),
        };

    static readonly string[] ids =
    [
        "part_id",
        "card_id",
        "node_id",
        "exceed_id",
        "mode_id",
        "gacha_id",
        "box_id",
        "lineup_id",
        "job_id",
        "scenario_id",
        "select_id",
        "lp_point_id",
        "photo_id",
        "movie_id",
        "character_id",
        "collection_id",
        "suggestion_id",
        "item_id",
        "event_id",
        "friend_id",
        "login_bonus_id",
        "week_quest_id",
        "popup_id",
        "info_id",
        "sale_id",
        "mission_tab_id",
        "age_id",
        "language_id",
        "count",
        "quantity",
        "lv_count",
        "type",
        "yen",
        "team_no",
        "reset_cost_type",
        "image_no",
        "progress",
        "success_count",
        "score",
        "skip_type",
        "week_no",
        "difficulty_type",
        "toast_type",
        "toast_id",
        "ranking_no",
        "page_no",
        "takeover_type",
        "ll",
        "battle_cut",
    ];

    /// <summary>
    /// No name here may stand in ids as well, since the lists are filled in later and would replace
    /// the single value.
    /// </summary>
    static readonly string[] lists =
    [
        "present",
        "mission",
        "hunt_event_reward",
        "friend",
        "lineup",
        "team",
        "item",
        "character",
        "collection",
        "colllection",
        "scenario",
        "event_list",
        "config",
        "select",
        "parameter",
        "scenario_value",
    ];

    /// <summary>Whatever a request holds, it is answered with a status, and nobody gets richer.</summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("-1")]
    [InlineData("2147483647")]
    [InlineData("99999999999")]
    [InlineData("\"x\"")]
    [InlineData("null")]
    public async Task Nonsense_changes_nothing(string value)
    {
        using var client = Client();
        await client.Login();
        var before = await Wealth(client);
        // The six cases are an object, a negative number, the largest 32-bit integer, a number
        // beyond that range, a string and null.
        var fields = new JsonObject();
        // A JsonNode can have only one parent, so the value is parsed anew for each place; a
        // shared node would throw.
        foreach (var id in ids)
            fields[id] = JsonNode.Parse(value);
        foreach (var list in lists)
            fields[list] = new JsonArray(
                new JsonObject(
                    ids.Append("id")
                        .Append("present_id")
                        .Append("mission_order_id")
                        .Append("reward_id")
                        .Select(id => KeyValuePair.Create(id, JsonNode.Parse(value)))
                ),
                JsonNode.Parse(value)
            );
        // Status 1 is allowed too, because a route may have no use for these fields; whether it
        // gave anything away shows in the comparison of Wealth afterwards.
        foreach (var path in Routes.All.Keys.Except(["user/login", "user/connectPf", "user/DeleteUser", "user/disconnectPf"]))
            PlainClient.Status(await client.Send(path, fields)).ShouldBeOneOf([1, -7, -9, -10, -15], path);
        (await Wealth(client)).ShouldBe(before);
        await Restart(); // which damaged accounts would prevent
    }

    [Fact]
    public async Task Callers_who_stall_keep_nobody_waiting()
    {
        var stalled = new List<TcpClient>();
        try
        {
            // These 300 connections from one address stay under the 1000 that Options allows, so
            // that limit does not turn the callers away.
            for (var i = 0; i < 300; i++)
            {
                stalled.Add(new TcpClient("127.0.0.1", new Uri(Host.BaseUrl).Port));
                // The header announces 1000 bytes and four arrive, so the server is left waiting
                // for 996 more.
                await stalled[i]
                    .GetStream()
                    .WriteAsync(
                        "POST /user/login HTTP/1.1\r\nHost: game\r\nContent-Length: 1000\r\n\r\nhalf"u8.ToArray(),
                        TestContext.Current.CancellationToken
                    );
            }
            using var client = Client();
            await client.Login().WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        }
        finally
        {
            stalled.ForEach(caller => caller.Dispose());
        }
    }

    [Fact]
    public async Task Many_calls_of_one_player_hold_up_nobody_else()
    {
        using var gate = new ManualResetEventSlim();
        var done = new List<string>();
        Task Act(string caller) => Host.ledger.Run(caller, _ =>
            {
                gate.Wait();
                done.Add(caller);
                return 0;
            });
        // ToList starts the 201 calls while the gate is shut, so an act that runs early blocks
        // there until the rest have been handed in. The other player comes last, behind 200 busy
        // calls.
        var waiting = Enumerable.Repeat("busy", 200).Append("other").Select(Act).ToList();
        gate.Set();
        await Task.WhenAll(waiting);
        // Though called last, it must be among the first three done. WhenAll has to come before
        // this: IndexOf gives -1 for a name that is not there yet, which would pass as well.
        done.IndexOf("other").ShouldBeLessThan(3);
    }

    [Fact]
    public async Task Many_calls_of_one_player_are_worked_out_two_at_a_time()
    {
        using var client = Client();
        await client.Login();
        int now = 0,
            most = 0;
        // Refusals serve as the probe: a lineup_id of -1 is turned down, and the report of it runs
        // this code. It is set after the login and before the calls, so that it counts just those.
        hearRefusal = _ =>
        {
            var together = Interlocked.Increment(ref now);
            lock (client)
                most = Math.Max(most, together);
            // Holds the refusal for a moment, so that calls worked out together overlap here and
            // raise the count above 1.
            Thread.Sleep(20);
            Interlocked.Decrement(ref now);
        };
        await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => client.Send("shop/trade", new { lineup_id = -1 })));
        most.ShouldBeLessThan(3);
    }

    /// <summary>Things that are there for others, or for later, cannot be had by asking for them.</summary>
    [Theory]
    [InlineData("shop/trade", "lineup_id", 3, -7)] // its sale is not on
    [InlineData("scenario/lpPoint", "lp_point_id", 32004, -9)] // a story that needs a key
    [InlineData("scenario/lpPoint", "lp_point_id", 3004, -9)] // a call that comes with a card
    [InlineData("suggestion/start", "suggestion_id", 3, -9)] // a lesson of the opening road
    public async Task What_was_not_offered_is_not_given(string path, string field, int id, int status)
    {
        using var client = Client();
        await client.Login();
        await client.Do("system/stepTutorial", new { tutorial_type = 1, tutorial_step = 1 });
        var answer = await client.Send(path, new Dictionary<string, int> { [field] = id, ["character_id"] = 1 });
        PlainClient.Status(answer).ShouldBe(status);
    }

    [Fact]
    public async Task A_turned_clock_brings_no_second_gift()
    {
        using var client = Client();
        await client.Login();
        Task<JsonObject> Ask() => client.Do("info/receiveMissionTimeLimit");
        ((int)(await Ask())["mission_time_limit_result"]!["is_ok"]!).ShouldBe(1);
        Clock.Now += TimeSpan.FromMinutes(30);
        // The same auth code and term id bring the same player back, but with another local time:
        // 07:15 at -02:15 is 09:30 UTC. The gift must stay taken all the same.
        var login = await client.Do(
            "user/login",
            new
            {
                auth_code = client.AuthCode,
                term_id = client.TermId,
                now = "2026-03-02 07:15:00 -02:15",
            }
        );
        client.Session = (string)login["session"]!["id"]!;
        ((int)(await Ask())["mission_time_limit_result"]!["is_ok"]!).ShouldBe(0);
    }

    /// <summary>
    /// Compares as text, so a loss shows as well as a gain in the items, the fragments and the
    /// cards of page 1. Ap is left out and may change.
    /// </summary>
    static async Task<string> Wealth(PlainClient client)
    {
        var home = await client.Do("info/getHomeData");
        var cards = await client.Do("card/get", new { page_no = 1 });
        return string.Join(
                ", ",
                home["item"]!["list"]!
                    .AsArray()
                    .Where(item => (int)item!["id"]! != SmallTables.Ap)
                    .Select(item => item!.ToJsonString())
            )
            + cards["chara_card"]!.ToJsonString()
            + cards["fragment"]!.ToJsonString();
    }
}
