namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network;
using KITRA.Network.Response;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>The Lantern Regatta, whose points open letters, with twelve days left and 600 points in hand.</summary>
public sealed class DrawersTests() : PlayerTests("played", new(2026, 8, 5, 3, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task Points_that_are_never_spent_come_as_tokens_by_post_once_the_event_comes_round_again()
    {
        async Task<int[]> Posted() =>
            [
                .. from present in (await Client.Do("info/getHomeData"))["present"]!["list"]!.AsArray()
                where (string)present!["message"]! == "For letters left unopened in Lantern Regatta"
                select (int)present["reward_item"]![0]!["count"]!,
            ];
        var drawers = (await Client.Do("gacha/getBoxList", new { event_id = 1 }))["box_gacha"]!;
        ((int)drawers["point"]!).ShouldBe(600);
        await Client.Do("gacha/buyBox", new { box_id = (int)drawers["box_id"]!, count = 10 });

        Clock.Now += TimeSpan.FromDays(60);
        (await Posted()).ShouldBeEmpty("a re-run would still open letters for them");
        Clock.Now += TimeSpan.FromDays(10);
        (await Posted()).ShouldBe([50 * 500]);
        Clock.Now += TimeSpan.FromDays(70);
        (await Posted()).ShouldBe([50 * 500], "they are posted once");
    }

    [Fact]
    public async Task A_drawer_gives_all_that_it_shows_and_is_full_again_in_the_event_s_next_run()
    {
        const int event_id = 1;
        var drawers = Host.game.Tables.All<MasterBoxGacha.List>().Find(row => row.box_gacha_id == 1)!;
        var first = drawers.box[0];
        async Task<(int Current, int Taken)> Look()
        {
            var shown = (await Client.Do("gacha/getBoxList", new { event_id }))["box_gacha"]!["list"]![0]!;
            return ((int)shown["box_id"]!, shown["box"]![0]!["reward"]!.AsArray().Sum(reward => (int)reward!["get_count"]!));
        }

        var count = first.reward.Sum(reward => reward.max_count);
        (await Changes(() => Client.Do("gacha/buyBox", new { first.box_id, count }))).ShouldBe(
            Owed([
                .. drawers.cost.Select(cost => Item(cost.item_id, -count * cost.need_count)),
                .. first.reward.Where(reward => reward.card_id > 0).Select(reward => Skill(reward.card_id, 1)),
                .. first.reward.Where(reward => reward.card_id > 0).Select(reward => Level(reward.card_id, 1)),
                .. first.reward.Select(reward => Item(reward.item_id, reward.max_count * reward.get_count)),
            ])
        );
        (await Look()).ShouldBe((drawers.box[1].box_id, count));
        const int openOneLetter = 104;
        var claim = new { mission = new[] { new { mission_order_id = openOneLetter } } };
        (await Changes(() => Client.Do("info/receiveMission", claim))).ShouldNotBeEmpty("letters of a drawer count as well");
        Clock.Now += TimeSpan.FromDays(70);
        (await Look()).ShouldBe((first.box_id, 0));
    }

    [Fact]
    public async Task Rules_that_were_read_do_not_open_by_themselves_in_the_event_s_next_run()
    {
        var regatta = new { event_id = 1 };
        await Client.Do("info/viewEventUrl", regatta);
        await Client.Do("gacha/viewBox", regatta);
        Clock.Now += TimeSpan.FromDays(70);
        var row = (await Client.Do("event/getRevivalDetail", regatta))["release_event"]!["list"]![0]!;
        ((int)row["is_url_view"]!, (int)row["box_gacha"]!["is_page_view"]!).ShouldBe((1, 1));
    }
}

/// <summary>The drawers of the Fog Ball, for a player whose points open all of them.</summary>
public sealed class LastDrawerTests() : PlayerTests("veteran", new(2026, 9, 19, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task After_the_last_drawer_the_first_is_full_again()
    {
        var drawers = Host.game.Tables.All<MasterBoxGacha.List>().Find(row => row.box_gacha_id == 2)!.box;
        foreach (var drawer in drawers.Append(drawers[0]))
            await Client.Do("gacha/buyBox", new { drawer.box_id, count = drawer.reward.Sum(reward => reward.max_count) });
    }
}
