namespace Tests.Server;

using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>Two events take turns every two days; each star of a duel brings five points.</summary>
public sealed class RankingTests : ServerTests
{
    const int Duel = 901,
        Keepsake = 72;

    protected override string Profile => "played";

    [Fact]
    public async Task Each_place_gets_the_prize_of_its_band_once_whenever_the_player_returns()
    {
        File.WriteAllText(
            Path.Combine(Options.TablesFolder!, "master_event.json"),
            """
            {
                "rounds": [ { "from": "2026-03-02T09:00:00Z", "days": 2, "events": [9, 8] } ],
                "list": [ { "id": 9, "type": 1, "title": "Regatta" }, { "id": 8, "type": 1, "title": "Ball" } ]
            }
            """
        );
        WriteRules(
            "battle",
            """{ "star_percent": [0, 0, 0, 0], "drops": [ { "of_event": true, "percent": 100, "min": 5, "max": 5 } ] }"""
        );
        WriteRules(
            "event",
            """
            {
                "ranking_title": { "en": "Prize" },
                "ranking": [
                    { "top": 1, "bottom": 2, "prizes": [ { "reward": { "item_id": 1, "count": 300 } }, { "reward": { "item_id": 3, "count": 7 } }, { "reward": { "collection_id": 72 } } ] },
                    { "top": 3, "bottom": 3, "prizes": [ { "reward": { "item_id": 1, "count": 100 } } ] },
                    { "top": 4, "prizes": [ { "reward": { "item_id": 3, "count": 50 } } ] }
                ]
            }
            """
        );
        await Restart();

        // With how many stars each player wins, and after how many days they come back.
        (int[] Duels, int Days, (string, int)[] Prize)[] players =
        [
            ([3], 2, [Item(Gem, 300), Item(Money, 7), Entry(Keepsake)]), // the last place of the first band
            ([1], 3, [Item(Money, 50)]),
            ([2], 4, [Item(Gem, 100)]), // the first place of the next band; the event's next run begins
            ([2, 2], 9, [Item(Gem, 300), Item(Money, 7), Entry(Keepsake)]), // ahead by both duels together
        ];
        var clients = new List<PlainClient>();
        foreach (var player in players)
        {
            var client = Client();
            clients.Add(client);
            await client.Login();
            foreach (var stars in player.Duels)
                await Win(client, stars);
        }

        var start = Clock.Now;
        foreach (var (client, player) in clients.Zip(players))
        {
            Clock.Now = start.AddDays(player.Days);
            (await TakePrizes(client)).ShouldBe(Owed(player.Prize), $"after {player.Days} days");
        }
        Clock.Now = start.AddDays(20);
        foreach (var client in clients)
            (await TakePrizes(client)).ShouldBeEmpty("it comes once");
        await Win(clients[0], stars: 1);
        Clock.Now += TimeSpan.FromDays(2);
        (await TakePrizes(clients[0])).ShouldBe(
            Owed(Item(Gem, 300), Item(Money, 7), Item(Scrap, 10)),
            "a later run has its own, with scraps for what the player has already"
        );
        clients.ForEach(client => client.Dispose());
    }

    static async Task Win(PlainClient client, int stars)
    {
        await client.Do("quest/startPart", new { part_id = Duel });
        await client.Do("quest/startBattle", new { part_id = Duel, team_no = 1 });
        var won = new
        {
            part_id = Duel,
            result_type = 1,
            score = 100 * stars,
        };
        await client.Do("quest/endBattle", won);
    }

    async Task<string[]> TakePrizes(PlainClient client)
    {
        var box = (await client.Do("info/getHomeData"))["present"]!["list"]!.AsArray();
        var prizes = box.Where(present => (string)present!["title"]! == "Prize");
        var request = new { present = prizes.Select(prize => new { present_id = (int)prize!["id"]! }) };
        return await Host.Changes(client, () => client.Do("info/getPresent", request));
    }
}
