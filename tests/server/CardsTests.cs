namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>What growing a card costs and gives. It begins on the player's birthday.</summary>
public sealed class CardsTests() : PlayerTests("played", new(2027, 6, 21, 12, 0, 0, TimeSpan.Zero))
{
    const int Student = 1025,
        Memory = 2004;
    static readonly string[] sins = ["pride", "greed", "envy", "wrath", "lust", "glutony", "sloth"];

    async Task<List<JsonNode>> Tree(int id = Student) =>
        [.. (await Client.Do("card/getTree", new { card_id = id }))["card_tree"]!["tree"]!.AsArray().Select(node => node!)];

    async Task<JsonNode> Card(string kind, int id) =>
        (await Client.Do("card/get"))[kind]!["list"]!.AsArray().Single(card => (int)card!["card_id"]! == id)!;

    static IEnumerable<(string, int)> Items(JsonNode list, string count, int sign = 1) =>
        list.AsArray().Select(item => Item((int)item!["item_id"]!, sign * (int)item[count]!));

    /// <summary>Opens the nodes that can be opened, one after the other, until there is none.</summary>
    async Task OpenNodes(string kind = "chara_card", int id = Student)
    {
        const int releasable = 1;
        while ((await Tree(id)).Find(node => (int)node["unlock_status"]! == releasable) is { } node)
        {
            var before = await Card(kind, id);
            var changes = await Changes(() => Client.Do("card/openNode", new { node_id = (int)node["node_id"]! }));
            var entry = (int)node["collection_id"]!;
            changes.ShouldBe(
                Owed([
                    Item(Money, -(int)node["money"]!),
                    .. Items(node["cost"]!, "need_count", -1),
                    .. Items(node["reward"]!, "get_count"),
                    .. entry > 0 ? [Entry(entry)] : Array.Empty<(string, int)>(),
                ]),
                $"node {node["node_no"]}"
            );
            var after = await Card(kind, id);
            foreach (var bonus in node["sin_bonus"]!.AsArray())
            {
                var value = "param_" + sins[(int)bonus!["sin"]! - 1];
                ((int)after[value]!).ShouldBe((int)before[value]! + (int)bonus["bonus_count"]!, $"node {node["node_no"]}");
            }
        }
    }

    [Theory]
    [InlineData(0, "half the tokens on the birthday")]
    [InlineData(1, "all of them on the next day")]
    public async Task Each_step_of_a_card_costs_and_gives_just_what_was_shown(int days, string reason)
    {
        var onBirthday = (await Tree()).Sum(node => (int)node["money"]!);
        Clock.Now += TimeSpan.FromDays(days);
        (await Tree()).Sum(node => (int)node["money"]!).ShouldBe(onBirthday * (1 + days), reason);
        await OpenNodes();

        var card = await Card("chara_card", Student);
        var next = Host.game.Tables.Whole<MasterCardLv>().list!.Where(row => row.lv is > 10 and < 20);
        var price = (int)card["next_need_exp"]! + next.Sum(row => row.need_exp);
        (await Changes(() => Client.Do("card/upLv", new { card_id = Student, lv_count = 10 }))).ShouldBe(
            Owed(Item(Money, -price), Level(Student, 10))
        );
        await OpenNodes();
        ((int)(await Card("chara_card", Student))["max_level"]!).ShouldBe(30, "two ranks are among the nodes");

        await Client.Do("card/upLv", new { card_id = Memory, lv_count = 1 });
        var cap = (await Client.Do("card/getExceed", new { card_id = Memory }))["card_exceed"]!["exceed"]![0]!;
        (await Changes(() => Client.Do("card/unlockExceed", new { exceed_id = (int)cap["exceed_id"]! }))).ShouldBe(
            Owed([Item(Money, -(int)cap["money"]!), .. Items(cap["cost"]!, "need_count", -1)])
        );
        ((int)(await Card("memory_card", Memory))["max_level"]!).ShouldBe((int)cap["max_level"]!);
    }

    [Fact]
    public async Task A_step_is_not_paid_for_a_background_that_the_player_has_already()
    {
        const int marketSquare = 305;
        await Client.Do("shop/trade", new { lineup_id = marketSquare });
        await OpenNodes("memory_card", Memory);
    }

    /// <summary>Golden scraps buy those of the highest rarity.</summary>
    [Fact]
    public void Some_duel_gives_scraps_of_every_rare_card()
    {
        var game = Host.game;
        var battle = game.Rules.Get<BattleRules>("battle");
        var won = QuestMap.All(game).Values.Where(part => part.Stage != null).SelectMany(part => battle.DropsOf(game, part));
        var rare = game
            .Tables.All<MasterFragment.List>()
            .Where(row => game.Tables.Card(row.card_type, row.card_id) is { rarity: (int)Rarity.SR or (int)Rarity.SSR });
        rare.Select(row => row.item_id).Except(won.Select(drop => drop.Item)).ShouldBeEmpty();
    }

    [Fact]
    public async Task A_card_is_made_of_as_many_scraps_as_it_names_and_the_others_stay()
    {
        var mine = Host.ReadBalances(Client.PlayerId);
        var card = Host
            .game.Tables.All<MasterFragment.List>()
            .Find(row =>
                mine.Fragments.GetValueOrDefault(row.item_id) > row.need_num && !mine.CardLevels.ContainsKey(row.card_id)
            )!;
        (await Changes(() => Client.Do("card/composeFragment", new { card.card_id }))).ShouldBe(
            Owed(
                Item(card.item_id, -card.need_num),
                Item(Money, -card.need_money),
                Level(card.card_id, 1),
                Skill(card.card_id, 1)
            )
        );
    }
}
