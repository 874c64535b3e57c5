namespace Tests.Server;

using System.Text.Json.Nodes;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.SmallTables;

/// <summary>What a player is advised after a lost duel.</summary>
public sealed partial class PlayTests
{
    const string Tips = """
        { "tips": [
          { "when": "BestMatchIsBetter", "target": "Duel", "message": { "en": "take the best match" } },
          { "when": "ChainsWereShort", "target": "Duel", "message": { "en": "join skills" } },
          { "when": "CardCanRise", "target": "Cards", "message": { "en": "raise cards" } },
          { "when": "NoCardCanRise", "message": { "en": "collect" } },
          { "when": "LetterCanBeOpened", "target": "Gacha", "message": { "en": "open letters" } },
          { "when": "GlowSticksCanBeAdded", "target": "Duel", "message": { "en": "take sticks" } } ] }
        """;

    static string Messages(JsonNode tips) => string.Join(", ", tips.AsArray().Select(tip => tip!["message"]));

    static int TargetOf(JsonNode tips, string message) =>
        (int)tips.AsArray().Single(tip => (string)tip!["message"]! == message)!["target_id"]!;

    static async Task<JsonNode> AdviceOnTheMap(PlainClient client) => (await client.Do("quest/getChapter"))["tips"]!["list"]!;

    static Task LetDance(PlainClient client, int[] dancers, int[] memories)
    {
        static IEnumerable<object> Slots(int[] cards) => cards.Select((card_id, index) => new { no = index + 1, card_id });
        var troupe = new
        {
            team_no = 1,
            chara_card = Slots(dancers),
            memory_card = Slots(memories),
        };
        return client.Do("quest/setTeam", new { team = new[] { troupe } });
    }

    async Task<string> AdviceAfterLosing(PlainClient client, int chain = 3, int stick = Stick) =>
        Messages(await TipsAfterLosing(client, chain, stick));

    async Task<JsonNode> TipsAfterLosing(PlainClient client, int chain = 3, int stick = Stick)
    {
        const int part_id = 102;
        Host.game.Tables.Find<MasterBattleStage.List>(part_id)!.cost_ap = 0;
        await client.Do("quest/startPart", new { part_id });
        var item = Enumerable.Repeat(new { item_id = stick }, 3);
        var start = new
        {
            part_id,
            team_no = 1,
            item,
        };
        await client.Do("quest/startBattle", start);
        var duel = new
        {
            part_id,
            result_type = 2,
            chain_count = chain,
        };
        var end = await client.Do("quest/endBattle", duel);
        await client.Do("quest/endPart", new { part_id });
        return end["battle_result"]!["tips"]!;
    }

    [Fact]
    public async Task Advice_is_what_helps_most_and_can_be_done_at_once()
    {
        WriteRules("battle", Tips);
        await Restart();
        using var client = Client();
        await client.Login();

        // The first troupe is a little weaker, as it lacks card 1001.
        (await AdviceAfterLosing(client, chain: 2)).ShouldBe("take the best match, raise cards, open letters");
        await LetDance(client, [1001, 1003, 1005], [2001, 2002, 2003]);
        (await AdviceAfterLosing(client, chain: 2)).ShouldBe("join skills, raise cards, open letters");
        TargetOf(await TipsAfterLosing(client, chain: 2), "join skills").ShouldBe(1, "the same troupe again");
        (await AdviceAfterLosing(client)).ShouldBe("raise cards, open letters");
        (await AdviceAfterLosing(client, stick: 0)).ShouldBe("raise cards, open letters, take sticks");
        var onTheMap = await AdviceOnTheMap(client);
        Messages(onTheMap).ShouldBe("raise cards, open letters, take sticks");
        TargetOf(onTheMap, "open letters").ShouldBe(1, "the board with a free letter");

        await LetDance(client, [1001], []);
        (await AdviceAfterLosing(client, chain: 2)).ShouldBe("take the best match, raise cards, open letters");

        foreach (var free in new[] { 13, 14 })
            await client.Do("gacha/buy", new { mode_id = free });
        const int toTokens = 2;
        await client.Do("shop/supply", new { type = toTokens, quantity = await Count(client, Premium) });
        Messages(await AdviceOnTheMap(client)).ShouldBe("raise cards, take sticks");
    }

    [Theory]
    [InlineData(10, 9, 100_000, 60, 2001)]
    [InlineData(8, 10, 100_000, 60, 1002)]
    [InlineData(10, 10, 300, 60, 1003)]
    [InlineData(10, 10, 100_000, 0, 1001)]
    [InlineData(10, 10, 300, 0, 0)]
    public async Task Advice_leads_to_the_card_that_gains_most_from_a_level_or_else_to_the_rarest_that_can_grow(
        int otherDancers,
        int memoryLevel,
        int tokens,
        int treeItems,
        int expected
    )
    {
        const int toLevel10 = 450;
        WriteRules(
            "start",
            $$"""
            { "played": { "clear_parts": 1, "chara_cards": 3, "memory_cards": 3, "top_rarity": 3, "each_of_type": { "10": {{treeItems}} }, "tutorials": { "1": 19 },
              "items": [ { "item_id": 3, "count": {{6 * toLevel10 + tokens}} }, { "item_id": 4, "count": 10 } ] } }
            """
        );
        WriteRules("battle", Tips);
        await Restart();
        using var client = Client();
        await client.Login();
        foreach (var card in new[] { 1001, 1002, 1003, 2001, 2002, 2003 })
        {
            var level =
                card == 1001 ? 10
                : card < 2000 ? otherDancers
                : memoryLevel;
            await client.Do("card/upLv", new { card_id = card, lv_count = level - 1 });
        }
        TargetOf(await AdviceOnTheMap(client), expected == 0 ? "collect" : "raise cards").ShouldBe(expected);
    }

    [Fact]
    public async Task After_a_duel_a_card_that_danced_is_raised_though_others_are_a_little_stronger_until_none_can_gain_a_level()
    {
        WriteRules(
            "start",
            """{ "played": { "clear_parts": 1, "chara_cards": 5, "top_rarity": 5, "tutorials": { "1": 19 }, "items": [ { "item_id": 3, "count": 3000 } ] } }"""
        );
        WriteRules("battle", Tips);
        await Restart();
        using var client = Client();
        await client.Login();
        foreach (var card_id in new[] { 1003, 1004, 1005 })
            await client.Do("card/upLv", new { card_id, lv_count = 1 });
        await LetDance(client, [1003, 1002, 1001], []);
        TargetOf(await TipsAfterLosing(client, stick: 0), "raise cards").ShouldBeOneOf(1001, 1002);

        foreach (var (card_id, lv_count) in new[] { (1001, 9), (1002, 9), (1003, 8) })
            await client.Do("card/upLv", new { card_id, lv_count });
        TargetOf(await TipsAfterLosing(client, stick: 0), "raise cards").ShouldBe(1005);
    }
}
