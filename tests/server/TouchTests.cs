namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>Visits on the game's own tables.</summary>
public sealed class TouchTests() : PlayerTests("played", new(2027, 1, 13, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task A_visitor_takes_the_gift_gives_one_back_and_leaves_as_a_closer_friend_with_a_present()
    {
        const int quorrin = 5,
            somebodyElse = 6,
            herring = 57,
            tea = 51;
        const int stroke = 1,
            gift = 3;
        await Client.Do("character/setCharacter", new { character_id = quorrin });
        var suggestion_id = (int)(await Client.Do("info/getHomeData"))["start_suggestion"]!["id"]!;
        await Client.Do("suggestion/start", new { suggestion_id });
        await Client.Do("character/setCharacter", new { character_id = somebodyElse });
        async Task<JsonNode> Touch(int input_type, int item_id = 0)
        {
            var touch = new
            {
                suggestion_id,
                input_type,
                item_id,
                ll = 30,
            };
            return (await Client.Do("suggestion/touch", touch))["suggestion_result"]!;
        }

        JsonNode thanks = null!;
        (await Changes(async () => thanks = (await Touch(gift, herring))["reward_item"]!)).ShouldBe(
            Owed(Item(herring, -1), Item((int)thanks["reward_item_id"]!, (int)thanks["reward_count"]!))
        );
        ((int)thanks["reward_count"]!).ShouldBeGreaterThan(0);

        (await Changes(() => Touch(gift, tea))).ShouldBe(Owed(Item(tea, -1)), "for this one there is nothing in return");
        JsonNode farewell = null!;
        (await Changes(async () => farewell = (await Touch(stroke))["last_present"]!)).ShouldBe(
            Owed(Bond(quorrin, 3 * 30), Item((int)farewell["rewaid_item_id"]!, (int)farewell["reward_count"]!))
        );
        ((int)farewell["reward_count"]!).ShouldBeGreaterThan(0);
    }

    [Fact]
    public async Task Two_visits_that_went_as_well_do_not_end_with_the_same_words()
    {
        async Task<string> Goodbye()
        {
            var home = await Client.Do("info/getHomeData");
            var suggestion_id = (int)home["start_suggestion"]!["id"]!;
            await Client.Do("suggestion/start", new { suggestion_id });
            var touch = new
            {
                suggestion_id,
                input_type = 1,
                ll = 40,
            };
            await Client.Do("suggestion/touch", touch);
            await Client.Do("suggestion/touch", touch);
            return (string)(await Client.Do("suggestion/touch", touch))["suggestion_result"]!["finish_result"]!["word_code"]!;
        }
        var last = "";
        for (var evening = 0; evening < 4; evening++)
        {
            var words = await Goodbye();
            words.ShouldNotBe(last);
            last = words;
            Clock.Now = Clock.Now.AddDays(1);
        }
    }

    [Fact]
    public async Task Who_comes_every_other_evening_is_greeted_in_every_way()
    {
        var openings = new HashSet<int>();
        for (var visit = 0; visit < 4; visit++)
        {
            var suggestion_id = (int)(await Client.Do("info/getHomeData"))["start_suggestion"]!["id"]!;
            await Client.Do("suggestion/start", new { suggestion_id });
            openings.Add(suggestion_id);
            Clock.Now = Clock.Now.AddDays(2);
        }
        openings.Count.ShouldBe(4);
    }

    [Fact]
    public async Task After_duels_of_the_same_troupe_no_opening_is_among_the_last_three()
    {
        const int part_id = 11104;
        Host.game.Tables.Find<MasterBattleStage.List>(part_id)!.cost_ap = 0;
        var openings = new List<int>();
        for (var duel = 0; duel < 12; duel++)
        {
            await Client.Do("quest/startPart", new { part_id });
            await Client.Do("quest/startBattle", new { part_id, team_no = 1 });
            var victory = new
            {
                part_id,
                result_type = 1,
                score = int.MaxValue,
                is_suggestion = 1,
            };
            var opening = (int)(await Client.Do("quest/endBattle", victory))["start_suggestion"]!["id"]!;
            openings.TakeLast(3).ShouldNotContain(opening);
            openings.Add(opening);
            await Client.Do("quest/retirePart", new { part_id });
        }
        openings.Distinct().Count().ShouldBe(6, "each of the three can begin in two ways");
    }

    [Fact]
    public void Nobody_gives_back_what_was_brought_to_the_visit()
    {
        const int quorrin = 5;
        var ending = Host.game.Rules.Get<TouchRules>("touch").endings.Single(ending => ending.items.Length > 0);
        var present = ending.For(Host.game, quorrin, [.. ending.items.SkipLast(1)]);
        (present.item_id, present.count).ShouldBe((ending.items[^1], 1));
    }
}
