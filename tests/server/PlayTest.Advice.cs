namespace Tests.Server;

using System.Text.Json.Nodes;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.SmallTables;

/// <summary>What a player is advised after a lost duel.</summary>
public sealed partial class PlayTest
{
    static List<string> Messages(JsonNode tips) => [.. tips.AsArray().Select(tip => (string)tip!["message"]!)];

    /// <summary>Loses against rivals with a power of 500, and returns the tips.</summary>
    static async Task<JsonNode> LoseDuel(PlainClient client, int power = 0, int stick = 0, int chain = 0)
    {
        const int part_id = 102;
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
            total_parameter = power,
            enemy_parameter = 500,
            chain_count = chain,
        };
        var end = await client.Do("quest/endBattle", duel);
        await client.Do("quest/endPart", new { part_id });
        return end["battle_result"]!["tips"]!;
    }

    [Fact]
    public async Task Advice_after_a_lost_duel_is_what_the_player_can_do_at_once()
    {
        WriteRules(
            "battle",
            """
            { "tips": [
              { "target_type": 1, "needs_levels": true, "message": { "en": "level up" } },
              { "target_type": 2, "needs_letter": true, "message": { "en": "open a letter" } },
              { "target_type": 4, "free_letter": "supper", "message": { "en": "open the free letter" } },
              { "target_type": 3, "after_duel": true, "message": { "en": "wait for three rings" } },
              { "if_no_card_rises": true, "message": { "en": "come back" } } ] }
            """
        );
        await Restart();
        Host.game.Tables.Find<MasterGacha.List>(1)!.gacha_code = "supper";
        using var client = Client();
        await client.Login();
        async Task<List<string>> Lose() => Messages(await LoseDuel(client));
        ((int)(await LoseDuel(client))[2]!["target_id"]!).ShouldBe(1, "the free letter's board");

        (await Lose()).ShouldBe(["level up", "open a letter", "open the free letter", "wait for three rings"]);
        Messages((await client.Do("quest/getChapter"))["tips"]!["list"]!).ShouldNotContain("wait for three rings");

        foreach (var free in new[] { 13, 14 })
            await client.Do("gacha/buy", new { mode_id = free });
        (await Lose()).ShouldBe(["level up", "open a letter", "wait for three rings"]);
        const int toTokens = 2;
        await client.Do("shop/supply", new { type = toTokens, quantity = await Count(client, Premium) });
        (await Lose()).ShouldBe(["level up", "wait for three rings"]);

        var cards = await client.Do("card/get", new { page_no = 1 });
        foreach (var kind in new[] { "chara_card", "memory_card" })
        foreach (var card in cards[kind]!["list"]!.AsArray())
            if ((int)card!["max_level"]! - (int)card["level"]! is > 0 and var levels)
                await client.Do("card/upLv", new { card_id = (int)card["card_id"]!, lv_count = levels });
        (await Lose()).ShouldBe(["wait for three rings", "come back"]);
        Messages((await client.Do("quest/getChapter"))["tips"]!["list"]!).ShouldBe(["come back"]);
    }

    [Fact]
    public async Task Advice_after_a_lost_duel_begins_with_why_it_was_lost()
    {
        WriteRules(
            "battle",
            """
            { "tips": [
              { "target_type": 1, "needs_levels": true, "message": { "en": "practise" } },
              { "target_type": 3, "message": { "en": "take sticks" } },
              { "target_type": 2, "message": { "en": "open letters" } },
              { "target_type": 2, "if_weaker": true, "message": { "en": "they were stronger" } },
              { "target_type": 3, "if_off_temper": true, "message": { "en": "bring others" } },
              { "target_type": 4, "if_off_temper": true, "needs_letter": true, "message": { "en": "find others" } },
              { "target_type": 5, "if_off_temper": true, "names_dancer": true, "message": { "en": "take {0}" } },
              { "target_type": 6, "if_gaps": true, "message": { "en": "fill the places" } },
              { "target_type": 7, "if_stronger_at_home": true, "message": { "en": "take stronger ones" } },
              { "target_type": 8, "if_short_chain": true, "message": { "en": "join skills" } } ] }
            """
        );
        await Restart();
        using var client = Client();
        await client.Login();
        const int pride = 1,
            lust = 5,
            strongAtHome = 1001,
            weakAtHome = 1002;
        var stage = Host.game.Tables.Find<MasterBattleStage.List>(102)!;
        stage.cost_ap = 0;
        async Task<string> Lose(int power, int stick, int temper, int chain = 0)
        {
            stage.sins_list.list = [new() { sin = temper }];
            return string.Join(", ", Messages(await LoseDuel(client, power, stick, chain)));
        }

        (await Lose(power: 499, stick: 0, pride)).ShouldBe("they were stronger, practise, take sticks");
        (await Lose(power: 500, stick: Stick, pride)).ShouldBe("practise, open letters");
        (await Lose(power: 500, stick: Stick, pride, chain: 1)).ShouldBe("join skills, practise, open letters");

        // Rivals with two skills that lock rings hardly ever leave three to join.
        const int sleep = 32,
            blackout = 34;
        var rival = Host.game.Tables.Find<MasterCharaCard.List>(stage.chara_id_list.list[0].card_id)!;
        (rival.active_skill_id, rival.passive_skill_id) = (1, 1);
        Host.game.Tables.Whole<MasterActiveSkill>().list = [new() { active_skill_id = 1, passive_skill_id = 2 }];
        var locks = Host.game.Tables.Whole<MasterPassiveSkill>();
        locks.list = [new() { passive_skill_id = 1, effect_type = sleep }];
        (await Lose(power: 500, stick: Stick, pride, chain: 1)).ShouldBe("join skills, practise, open letters");
        locks.list = [.. locks.list, new() { passive_skill_id = 2, effect_type = blackout }];
        (await Lose(power: 500, stick: Stick, pride, chain: 1)).ShouldBe("practise, open letters");

        (await Lose(power: 500, stick: 0, lust)).ShouldBe("bring others, find others, practise, open letters");

        // Whoever has a dancer for this stage needs no letter, and is told of one who is no weaker than those who danced.
        void Suit(int card) => Host.game.Tables.Find<MasterCharaCard.List>(card)!.max_param_lust = 2000;
        Suit(weakAtHome);
        (await Lose(power: 500, stick: 0, lust)).ShouldBe("bring others, practise, open letters");
        Suit(strongAtHome);
        (await Lose(power: 500, stick: 0, lust)).ShouldBe("bring others, take C2, practise, open letters");

        var alone = new { team_no = 1, chara_card = new[] { new { no = 1, card_id = strongAtHome } } };
        await client.Do("quest/setTeam", new { team = new[] { alone } });
        (await Lose(power: 500, stick: 0, lust)).ShouldBe("fill the places, take sticks, open letters");
        (await Lose(power: 1, stick: 0, lust)).ShouldBe("they were stronger, fill the places, practise, take sticks");
    }

    [Theory]
    [InlineData(10, 9, 100_000, 60, "levels of 2001")]
    [InlineData(10, 9, 1000, 60, "levels of 2001")]
    [InlineData(10, 1, 100_000, 60, "levels of 2001")]
    [InlineData(10, 10, 300, 60, "a step of 1001")]
    [InlineData(10, 10, 100_000, 0, "a higher limit of 1001")]
    [InlineData(8, 10, 100_000, 60, "levels of 1002")]
    [InlineData(9, 10, 100_000, 60, "next star of 2002")]
    public async Task A_weaker_troupe_is_told_of_easy_levels_first_and_then_of_what_gains_most(
        int otherDancers,
        int memoryLevel,
        int tokens,
        int treeItems,
        string expected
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
        WriteRules(
            "battle",
            """
            { "tips": [
              { "target_type": 1, "if_weaker": true, "needs_levels": true, "message": { "en": "levels" } },
              { "target_type": 1, "if_weaker": true, "needs_memory": true, "message": { "en": "levels" } },
              { "target_type": 1, "if_weaker": true, "needs_star": true, "message": { "en": "next star" } },
              { "target_type": 1, "needs_star": true, "message": { "en": "a star can be paid" } },
              { "target_type": 1, "if_weaker": true, "needs_tree": true, "message": { "en": "a step" } },
              { "target_type": 1, "if_weaker": true, "needs_limit": true, "message": { "en": "a higher limit" } } ] }
            """
        );
        await Restart();
        Host.game.Tables.Find<MasterBattleStage.List>(102)!.cost_ap = 0;
        using var client = Client();
        await client.Login();
        async Task<string> Lose()
        {
            var tip = (await LoseDuel(client)).AsArray().Single()!;
            return $"{tip["message"]} of {tip["target_id"]}";
        }

        (await Lose()).ShouldBe("levels of 1001");
        foreach (var dancer in new[] { 1001, 1002, 1003 })
            await client.Do("card/upLv", new { card_id = dancer, lv_count = (dancer == 1001 ? 10 : otherDancers) - 1 });
        foreach (var memory in new[] { 2001, 2002, 2003 })
            if (memoryLevel > 1)
                await client.Do("card/upLv", new { card_id = memory, lv_count = memoryLevel - 1 });
        (await Lose()).ShouldBe(expected);
        var onTheMap = Messages((await client.Do("quest/getChapter"))["tips"]!["list"]!);
        onTheMap.ShouldBe(tokens == 100_000 && treeItems > 0 ? ["a star can be paid"] : []);
    }
}
