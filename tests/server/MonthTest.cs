using System.Text.Json.Nodes;
using Shouldly;
using Xunit;

namespace Tests.Server;

/// <summary>A new player plays for a month, doing each day what there is to do.</summary>
public sealed class MonthTest : ServerTest
{
    readonly List<string> refused = [];

    async Task<JsonObject> Try(PlainClient client, string path, object? fields = null)
    {
        var answer = await client.Send(path, fields);
        if (PlainClient.Status(answer) != 1) refused.Add(path);
        return answer;
    }

    static int Owned(JsonObject home, int item) => home["item"]!["list"]!.AsArray()
        .Where(row => (int)row!["id"]! == item).Sum(row => (int)row!["free_count"]! + (int)row["paid_count"]!);

    [Fact]
    public async Task A_month_of_play_ends_with_a_sane_account_and_no_dead_end()
    {
        using var client = Client();
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira", birthday = "2000-03-09 00:00:00 +00:00" });
        await client.Do("quest/startPart", new { part_id = 101 });
        await client.Do("quest/endPart", new { part_id = 101, tutorial_type = 1, tutorial_step = 19 });

        for (var day = 0; day < 30; day++)
        {
            Clock.Now += TimeSpan.FromDays(1);
            if (day % 5 == 0) await client.Login();
            var home = await client.Do("info/getHomeData");
            foreach (var bonus in (await client.Do("info/getLoginBonusList"))["login_bonus"]!["list"]!.AsArray())
                await Try(client, "info/receiveLoginBonusList", new { login_bonus_id = (int)bonus!["login_bonus_id"]! });
            if (day > 0) await Try(client, "info/receiveJob", new { job_id = 1 });
            await Try(client, "info/setJob", new { job_id = 1, character = new[] { new { character_id = 1 + day % 3 } } });
            if ((int)home["start_suggestion"]!["id"]! is > 0 and var meeting)
            {
                await Try(client, "suggestion/start", new { suggestion_id = meeting });
                for (var touch = 0; touch < 3; touch++) await Try(client, "suggestion/touch", new { suggestion_id = meeting, ll = 20 });
            }

            for (var ap = Owned(home, SmallTables.Ap); ap >= 10; ap -= 10)
            {
                await Try(client, "quest/startPart", new { part_id = 102 });
                await Try(client, "quest/startBattle", new { part_id = 102, team_no = 1 });
                await Try(client, "quest/endBattle", new { part_id = 102, result_type = 1, score = 100 + day * 10 });
                await Try(client, "quest/endPart", new { part_id = 102 });
            }
            await Try(client, "gacha/buy", new { mode_id = 13 });
            var cards = (await client.Do("card/get"))["chara_card"]!["list"]!.AsArray();
            if (cards.FirstOrDefault(card => (int)card!["level"]! < (int)card["max_level"]!) is { } card)
                await Try(client, "card/upLv", new { card_id = (int)card["card_id"]!, lv_count = 1 });
            var orders = (await client.Do("info/getMissionList"))["mission"]!["list"]!.AsArray()
                .SelectMany(mission => mission!["order"]!.AsArray()).Where(order => (int)order!["mission_status"]! == 1)
                .Select(order => new { mission_order_id = (int)order!["order_id"]! }).ToList();
            if (orders.Count > 0) await Try(client, "info/receiveMission", new { mission = orders });
        }

        refused.ShouldBeEmpty();
        var end = await client.Do("info/getHomeData");
        ((int)end["user"]!["list"]![0]!["level"]!).ShouldBeInRange(5, 40);
        Owned(end, SmallTables.Premium).ShouldBeInRange(200, 2000); // logins alone pay for some draws
        Owned(end, SmallTables.Money).ShouldBeInRange(10_000, 1_000_000);
        (await client.Do("quest/getChapter"))["quest"]!["list"]![0]!["chapter"]!.AsArray().Count.ShouldBe(1); // the boss still waits
        await Try(client, "quest/startPart", new { part_id = 103 });
        refused.ShouldBeEmpty();
    }
}
