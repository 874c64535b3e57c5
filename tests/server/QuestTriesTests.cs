namespace Tests.Server;

using System.Text.Json.Nodes;
using KITRA.Network;
using KITRA.SceneQuest.UI;
using Shouldly;
using Xunit;

/// <summary>Daily tries, videos, skipped duels and teams, as battle preparation counts on them.</summary>
public sealed class QuestTriesTests : ServerTests
{
    const int SecretDuel = 111,
        MainDuel = 102,
        Refused = -9,
        ByGems = 1,
        ByAd = 2,
        ByTickets = 3;

    protected override string Profile => "played";

    static async Task<int> Play(PlainClient client, int part, int cut = 0)
    {
        await client.Do("quest/startPart", new { part_id = part });
        return PlainClient.Status(
            await client.Send(
                "quest/startBattle",
                new
                {
                    part_id = part,
                    team_no = 1,
                    battle_cut = cut,
                }
            )
        );
    }

    static Task<JsonObject> WatchAd(PlainClient client) =>
        client.Send(
            "quest/resetBattleCount",
            new
            {
                part_id = SecretDuel,
                reset_cost_type = ByAd,
                quantity = 1,
            }
        );

    [Fact]
    public async Task Tries_and_videos_come_back_at_midnight_in_Japan_and_bought_tries_keep()
    {
        Clock.Now = new(2026, 3, 2, 23, 50, 0, TimeSpan.FromHours(9));
        using var client = Client();
        await client.Login();
        (await Play(client, SecretDuel)).ShouldNotBe(Refused);
        (await Play(client, SecretDuel)).ShouldNotBe(Refused);
        (await Play(client, SecretDuel)).ShouldBe(Refused);
        for (var i = 0; i < 3; i++)
            PlainClient.Status(await WatchAd(client)).ShouldNotBe(Refused);
        PlainClient.Status(await WatchAd(client)).ShouldBe(Refused);
        (await Play(client, SecretDuel)).ShouldNotBe(Refused);
        var tonight = await Tries(client);
        tonight.ShouldBe((2, "2026-03-02 15:00:00 +00:00", 4));

        Clock.Now += TimeSpan.FromMinutes(20);
        (await Tries(client)).ShouldBe((tonight.NextDay, "2026-03-03 15:00:00 +00:00", 4));
        var part = (await WatchAd(client))["part_result"]!["part"]!;
        ((int)part["tries_left"]!).ShouldBe(5);
    }

    /// <summary>What the map says of the secret duel.</summary>
    static async Task<(int Left, string End, int NextDay)> Tries(PlainClient client)
    {
        var part = (await client.Do("quest/getChapter"))["quest"]!["list"]!
            .AsArray()
            .SelectMany(quest => quest!["chapter"]!.AsArray())
            .SelectMany(chapter => chapter!["mode"]!.AsArray())
            .SelectMany(mode => mode!["part"]!.AsArray())
            .Single(part => (int)part!["id"]! == SecretDuel)!;
        return ((int)part["tries_left"]!, (string)part["tries_end"]!, (int)part["tries_next_day"]!);
    }

    /// <summary>The map has two tries a day.</summary>
    [Theory, InlineData(ByGems, 2), InlineData(ByTickets, ResetBattleCountModalUI.TriesPerItem)]
    public async Task As_many_tries_are_bought_as_the_dialog_promises(int payment, int triesEach)
    {
        using var client = Client();
        await client.Login();
        var answer = await client.Do(
            "quest/resetBattleCount",
            new
            {
                part_id = SecretDuel,
                reset_cost_type = payment,
                quantity = 2,
            }
        );
        ((int)answer["part_result"]!["part"]!["add_play_count"]!).ShouldBe(2 * triesEach);
    }

    [Fact]
    public async Task A_duel_skipped_for_gems_takes_their_price_once()
    {
        using var client = Client();
        await client.Login();
        var price = Host.game.Rules.Setting(ServerSettingType.EventBattleSkipCost);
        (await Host.Changes(client, () => Play(client, SecretDuel, cut: 2))).ShouldContain($"item 1 -{price}");
    }

    [Theory, InlineData(SecretDuel, false), InlineData(MainDuel, true)]
    public async Task A_duel_is_skipped_without_VIP_only_on_a_map_with_a_skip_rate(int part, bool isRefused)
    {
        using var client = Client();
        await client.Login();
        (await Play(client, part, cut: 1) == Refused).ShouldBe(isRefused);
    }

    [Fact]
    public async Task Teams_without_a_name_of_their_own_are_called_in_the_player_s_language()
    {
        var japanese = new { id = (int)ConfigTypeId.Language, value = (int)LanguageId.Japanese };
        using var client = Client();
        await client.Login();
        // A team whose cards were changed comes with the name that it was shown under.
        object[] edited = [new { team_no = 1, title = "Troupe 1" }, new { team_no = 2, title = "Gulls" }];
        await client.Do("quest/setTeam", new { team = edited });
        await client.Do("user/setConfig", new { config = new[] { japanese } });
        var teams = (await client.Do("info/getHomeData"))["team"]!["list"]!.AsArray();
        teams.Select(team => (string)team!["name"]!).ShouldBe(["一座 1", "Gulls", "一座 3", "一座 4", "一座 5"]);
    }
}
