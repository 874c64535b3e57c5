namespace Tests.Server;

using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>What duels cost and pay.</summary>
public sealed class BattleTests : ServerTests
{
    protected override string Profile => "played";

    static async Task Dance(PlainClient client, int part_id, int score, object start)
    {
        await client.Do("quest/startPart", new { part_id });
        await client.Do("quest/startBattle", start);
        await client.Do("quest/startBattle", start); // taken up again after a break
        await client.Do(
            "quest/endBattle",
            new
            {
                part_id,
                result_type = 1,
                score,
            }
        );
    }

    [Fact]
    public async Task A_duel_pays_by_its_stars_and_a_worse_one_takes_nothing_back()
    {
        const int duel = 901;
        WriteRules(
            "battle",
            """{ "money_per_ap": 10, "rp_per_ap": 2, "bond_per_win": 3, "star_percent": [40, 100, 110, 130] }"""
        );
        const string noApUntilWon = """[ { "campaign_type": 4, "quest_id": 9 } ]""";
        WriteRules("campaign", noApUntilWon);
        await Restart();
        using var client = Client();
        await client.Login();

        var sticks = new[] { Stick(1), Stick(1), Stick(1) };
        (string Duel, int Score, object[] Sticks, int Ap, int Money, int Experience, int Bond)[] evening =
        [
            ("lost", 99, [], 0, 40, 8, 0),
            ("won for the first time", 300, sticks, 0, 130, 26, 3),
            ("won again", 300, [], -10, 130, 26, 3),
            ("with one star", 199, sticks, -10, 100, 20, 3),
        ];
        foreach (var it in evening)
        {
            var start = new
            {
                part_id = duel,
                team_no = 1,
                item = it.Sticks,
            };
            var changes = await Host.Changes(client, () => Dance(client, duel, it.Score, start));
            var owed = Owed([
                Item(Ap, it.Ap),
                Item(Money, it.Money),
                Item(SmallTables.Stick, -it.Sticks.Length),
                Experience(it.Experience),
                .. new[] { 1, 2, 3 }.Select(dancer => Bond(dancer, it.Bond)),
            ]);
            changes.ShouldBe(owed, it.Duel);
        }

        // Quick clears still count as the best one.
        (await Host.Changes(client, () => client.Do("quest/quickBattle", new { part_id = duel, count = 3 }))).ShouldBe(
            Owed(Item(Ap, 3 * -10), Item(Money, 3 * 130), Experience(3 * 26))
        );

        static object Stick(int count) => new { item_id = SmallTables.Stick, count };
    }

    [Fact]
    public async Task A_campaign_brings_more_of_what_drops_one_at_a_time()
    {
        const int duel = 901,
            wins = 3,
            stars = 3;
        WriteRules("battle", $$"""{ "drops": [ { "item_id": {{SmallTables.TreeItem}}, "percent": 100 } ] }""");
        WriteRules("campaign", """[ { "campaign_type": 2, "campaign_rate": 150 } ]""");
        await Restart();
        using var client = Client();
        await client.Login();
        await Dance(client, duel, 300, new { part_id = duel, team_no = 1 });
        var result = (await client.Do("quest/quickBattle", new { part_id = duel, count = wins }))["battle_result"]!;
        var dropped = result["list"]!
            .AsArray()
            .SelectMany(win => win!["reward"]!.AsArray())
            .Sum(reward => (int)reward!["count"]!);
        // Half of an item is the chance of a whole one.
        dropped.ShouldBeInRange(wins * (stars * 3 / 2), wins * (stars * 3 / 2 + 1));
    }

    [Fact]
    public async Task A_boss_pays_more_and_each_card_keeps_what_it_learns_beyond_a_new_level()
    {
        const int part_id = 103,
            first = 1002,
            second = 1003;
        var drops = $$"""
            [
                { "item_id": {{SmallTables.TreeItem}}, "percent": 100 },
                { "item_id": {{SmallTables.StoryItem}}, "percent": 0, "least": 1 },
                { "item_id": {{SmallTables.Stick}}, "percent": 100, "for_ap": 5 }
            ]
            """;
        WriteRules("battle", $$"""{ "money_per_ap": 10, "exp_per_ap": 8, "boss_percent": 150, "drops": {{drops}} }""");
        const string twiceTheTokensAndThreeTimesTheItems =
            """[ { "campaign_type": 3, "campaign_rate": 200 }, { "campaign_type": 2, "campaign_rate": 300 } ]""";
        WriteRules("campaign", twiceTheTokensAndThreeTimesTheItems);
        await Restart();
        using var client = Client();
        await client.Login();
        var pair = new { chara_card = new[] { new { no = 1, card_id = first }, new { no = 2, card_id = second } } };
        var changes = await Host.Changes(client, async () =>
        {
            for (var duel = 0; duel < 2; duel++)
                await Dance(client, part_id, 199, new { part_id, team = new[] { pair } });
        });
        // Each brings a card 120 points; from level 4 on it needs 40, 50, 60, 70 and 80. The other one reaches its cap.
        changes.ShouldBe(
            Owed(
                Item(Ap, 2 * -10),
                Item(Money, 2 * 150 * 2),
                Item(SmallTables.TreeItem, 2 * 3),
                Item(SmallTables.StoryItem, 2 * 2),
                Item(SmallTables.Stick, 2 * 3 * 10 / 5),
                Level(first, 4),
                Level(second, 1)
            )
        );
    }
}
