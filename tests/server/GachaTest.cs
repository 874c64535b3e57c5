/*
 * Plays a veteran whose birthday is 14 March against the server, and checks boards, draws and
 * birthday through its answers. Requests go out through the inherited Client, and Clock.Now moves
 * the time on. Shown supplies the rows on display; the test of the odds compares them with letters
 * it gets straight from Draws.Draw. Steps within a test build on each other, since views,
 * purchases and time carry over.
 */
namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using Shouldly;
using Xunit;
using MasterGacha = KITRA.Network.Response.MasterGacha;

/// <summary>With the game's own boards: what the player is told is what is drawn. It begins on the veteran's birthday.</summary>
public sealed class GachaTest() : PlayerTest("veteran", new(2027, 3, 14, 12, 0, 0, TimeSpan.Zero))
{
    const int Refused = -9;

    /// <summary>
    /// Flattens the rows of the several kinds into one list, without null nodes or hidden rows. It
    /// asks the server at each call, so it reflects the present clock and earlier views.
    /// </summary>
    async Task<List<JsonNode>> Shown() =>
        [
            .. (await Client.Do("gacha/getList"))["gacha"]!["list"]!
                .AsArray()
                .SelectMany(kind => kind!["type_gacha"]!.AsArray())
                .OfType<JsonNode>()
                .Where(row => (int)row["is_display"]! == 1),
        ];

    [Fact]
    public async Task A_number_of_free_letters_is_told_before_the_board_counts_as_seen()
    {
        const int birthdayBoard = 10;
        async Task<(int IsTold, int IsNew)> Look()
        {
            var board = (await Shown()).Single(row => (int)row["id"]! == birthdayBoard);
            return ((int)board["mode"]![0]!["is_view"]!, (int)board["is_new"]!);
        }
        (await Look()).ShouldBe((0, 1));
        await Client.Do("gacha/view", new { gacha_id = birthdayBoard });
        (await Look()).ShouldBe((1, 1));
        // is_new falls only at this second view: the first one turned is_view of the first mode
        // from 0 to 1 and left is_new at 1.
        await Client.Do("gacha/view", new { gacha_id = birthdayBoard });
        (await Look()).ShouldBe((1, 0));
    }

    [Fact]
    public async Task Every_way_to_draw_follows_the_odds_that_are_shown_and_keeps_its_promise()
    {
        const int draws = 4000;
        var game = Host.game;
        foreach (var row in await Shown())
        {
            var board = game.Tables.Get<MasterGacha.List>((int)row["id"]!);
            foreach (var mode in board.mode)
            {
                var shown = row["mode_lot"]!.AsArray().Single(x => (int)x!["mode_id"]! == mode.mode_id)!["lot"]!
                    .AsArray()
                    .ToDictionary(x => (int)x!["id"]!, x => (double)x!["rate"]! / 100);
                shown.Values.Sum().ShouldBe(1, .001);
                var hands = Enumerable.Range(0, draws / mode.Draws).Select(_ => Draws.Draw(game, board, mode, false)).ToList();
                // The tenth letter may be drawn again for the promise.
                var letters = hands.SelectMany(hand => hand.Take(9)).ToList();
                letters.ShouldAllBe(lot => shown.ContainsKey(lot.lot_id));
                foreach (var kind in board.lot.GroupBy(lot => (lot.card_type, RarityOf(lot))))
                {
                    var chance = Math.Min(1, kind.Sum(lot => shown.GetValueOrDefault(lot.lot_id)));
                    // Four and a half standard deviations, plus .001 so that a chance of 0 or 1
                    // still has some room. With a chance of .03 and 3600 letters this is 4.5 *
                    // .00284 + .001, about .014.
                    var spread = 4.5 * Math.Sqrt(chance * (1 - chance) / letters.Count) + .001;
                    ((double)letters.Count(kind.Contains) / letters.Count).ShouldBe(
                        chance,
                        spread,
                        $"mode {mode.mode_id}, {kind.Key}"
                    );
                }
                if (!mode.IsTen)
                    continue;
                // As the button reads: SR, SSR, UR; boards that count to a top card promise SSR each time.
                var promised = new[] { 0, 3, 4, 5, 4 }[(int)board.multipul_filter_type];
                hands.Min(hand => hand.Max(RarityOf)).ShouldBeGreaterThanOrEqualTo(promised);
                // Boards with an empty specify skip this loop. Max throws on an empty sequence, so
                // a hand without a card of type 1 fails too.
                for (var i = 0; i < 200 && board.specify.Length > 0; i++)
                    Draws.Draw(game, board, mode, true).Where(lot => lot.card_type == 1).Max(RarityOf).ShouldBe(5);
            }
        }

        int RarityOf(MasterGacha.List.Lot lot) => game.Tables.Card(lot.card_type, lot.card_id)?.rarity ?? 0;
    }

    [Fact]
    public async Task The_birthday_greeting_comes_once_in_each_year()
    {
        async Task<int> Viewed() => (int)(await Client.Do("info/getHomeData"))["event_birth_day"]!["is_view"]!;

        // From 14 March 2027 to the same day in 2028 there are 366 days, because 29 February 2028
        // lies between; the next two steps have 365.
        foreach (var daysToNext in new[] { 366, 365, 365 })
        {
            (await Viewed()).ShouldBe(0);
            await Client.Do("info/viewEventUrl", new { event_id = 7 });
            (await Viewed()).ShouldBe(1);
            Clock.Now += TimeSpan.FromDays(daysToNext);
        }
    }

    [Fact]
    public async Task The_birthday_lasts_until_the_player_s_day_turns()
    {
        async Task<int> Party() => (int)(await Client.Do("info/getHomeData"))["event_birth_day"]!["id"]!;

        // Fifteen hours after noon it is 03:00 UTC on 15 March and still the birthday; one more
        // hour makes 04:00 and ends it. So the day turns here after midnight UTC.
        Clock.Now += TimeSpan.FromHours(15);
        (await Party()).ShouldBeGreaterThan(0);
        Clock.Now += TimeSpan.FromHours(1);
        (await Party()).ShouldBe(0);
    }

    [Fact]
    public async Task The_birthday_board_gives_three_letters_on_that_day_of_each_year()
    {
        for (var year = 0; year < 2; year++)
        {
            for (var i = 0; i < 3; i++)
                await Client.Do("gacha/buy", new { mode_id = 1001 });
            PlainClient.Status(await Client.Send("gacha/buy", new { mode_id = 1001 })).ShouldBe(Refused);
            Clock.Now += TimeSpan.FromDays(1);
            (await Shown()).ShouldNotContain(row => (int)row["id"]! == 10);
            (await Shown()).Count(row => (int)row["is_revival"]! == 1).ShouldBe(1);
            // With the day added above this makes 366, which leads to 14 March 2028, where three
            // letters can be had again.
            Clock.Now += TimeSpan.FromDays(365);
        }
    }
}
