/*
 * Tests drawing and buying letters, the waits and offers around them, and birthdays, including one
 * on 29 February. Requests go through Client while Clock.Now is moved by hand; the test of the
 * odds calls Draws.Draw directly, to have enough letters to count. The test of ten tens measures
 * the purse with Changes and compares it with the goods that the answer names, as read by Goods.
 * Within a test the order matters, because purchases, views and gifts stay with the player.
 */
namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using KITRA.Network;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;
using CardCurve = KITRA.Network.Response.CardCurve;
using MasterGacha = KITRA.Network.Response.MasterGacha;

/// <summary>With the game's own boards: what the player is told is what is drawn. It begins on the veteran's birthday.</summary>
public sealed class GachaTests() : PlayerTests("veteran", new(2027, 3, 14, 12, 0, 0, TimeSpan.Zero))
{
    const int Refused = -9;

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
        // Reads two marks that turn at different views: is_view of the board's first mode at the
        // first, is_new at the second.
        async Task<(int IsTold, int IsNew)> Look()
        {
            var board = (await Shown()).Single(row => (int)row["id"]! == birthdayBoard);
            return ((int)board["mode"]![0]!["is_view"]!, (int)board["is_new"]!);
        }
        (await Look()).ShouldBe((0, 1));
        await Client.Do("gacha/view", new { gacha_id = birthdayBoard });
        (await Look()).ShouldBe((1, 1));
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
                // Dividing by mode.Draws keeps the samples alike: a mode of ten gives 400 hands
                // and, with nine letters counted from each, 3600 letters; a mode of one gives
                // 4000.
                var hands = Enumerable.Range(0, draws / mode.Draws).Select(_ => Draws.Draw(game, board, mode, false)).ToList();
                // The tenth letter may be drawn again for the promise.
                var letters = hands.SelectMany(hand => hand.Take(9)).ToList();
                letters.ShouldAllBe(lot => shown.ContainsKey(lot.lot_id));
                // As the ticket reads: SSR, UR, UR+.
                letters.Min(RarityOf).ShouldBeGreaterThanOrEqualTo(new[] { 0, 4, 5, 5 }[(int)mode.gacha_mode_filter_type]);
                foreach (var kind in board.lot.GroupBy(lot => (lot.card_type, RarityOf(lot))))
                {
                    // The shown rates may add up to slightly over 1, and without the cap the root
                    // below would be NaN. Lots that are not shown count as 0.
                    var chance = Math.Min(1, kind.Sum(lot => shown.GetValueOrDefault(lot.lot_id)));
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
                for (var i = 0; i < 200 && board.specify.Length > 0; i++)
                    Draws.Draw(game, board, mode, true).Where(lot => lot.card_type == 1).Max(RarityOf).ShouldBe(5);
            }
        }

        // A lot with no card in the tables has rarity 0, which falls short of any promise above 0.
        int RarityOf(MasterGacha.List.Lot lot) => game.Tables.Card(lot.card_type, lot.card_id)?.rarity ?? 0;
    }

    [Fact]
    public async Task Ten_letters_after_ten_a_board_gives_what_it_has_announced()
    {
        var board = (await Shown())
            .Select(row => Host.game.Tables.Get<MasterGacha.List>((int)row["id"]!))
            .First(board => board is { specify.Length: > 0, gacha_type: (int)GachaType.Event });
        var tens = board.mode.Where(mode => mode.IsTen).ToList();
        tens.Count.ShouldBe(2, "by gems and by ticket");
        async Task<int> TensUntilTopCard() =>
            (int)(await Shown()).Single(row => (int)row["id"]! == board.gacha_id)["mode"]![0]!["next_specify_count"]!;

        var kinds = new HashSet<GachaResultType>();
        // The countdown runs from 5 to 1 and starts again: before ten no. 5 it is 5 - 4 % 5 = 1,
        // and before no. 6 it is 5 - 5 % 5 = 5.
        for (var ten = 1; ten <= 10; ten++)
        {
            (await TensUntilTopCard()).ShouldBe(5 - (ten - 1) % 5);
            // Odd tens use tens[1] and even ones tens[0], so both ways of paying must feed one
            // countdown and one count of letters.
            var mode = tens[ten % 2];
            JsonNode result = null!;
            var changes = await Changes(async () =>
                result = (await Client.Do("gacha/buy", new { mode.mode_id }))["gacha_result"]!
            );
            var letters = result["lot"]!.AsArray().Select(letter => letter!).ToList();
            var counted = result["count_reward"]!.AsArray().Select(reward => reward!).ToList();
            // After ten no. 3 the count is 30, so just the rewards with need_count 30 are due, in
            // the table's order; where none is due, both sides are empty.
            counted
                .Select(reward => ((int)reward["item_id"]!, (int)reward["get_count"]!, (int)reward["card_result"]!["card_id"]!))
                .ShouldBe(
                    from reward in board.count_reward
                    where reward.need_count == 10 * ten
                    select (reward.item_id, reward.get_count, reward.card_id)
                );
            // Costs go in as negative amounts and goods as positive ones. Count rewards carry a
            // card_result just as letters do, so Goods can read both.
            var owed = Owed([
                .. mode.cost.Select(cost => Item(cost.item_id, -cost.need_count)),
                .. letters.Concat(counted).SelectMany(Goods),
            ]);
            changes.ShouldBe(owed, $"ten no. {ten}");
            if (ten % 5 == 0)
                letters.ShouldContain(letter =>
                    (int)letter["card_type"]! == 1 && Host.game.Tables.Card(1, (int)letter["card_id"]!)!.rarity == 5
                );
            kinds.UnionWith(letters.Select(letter => (GachaResultType)(int)letter["result_type"]!));
        }
        kinds.ShouldContain(GachaResultType.Release, "of some cards it was a copy too many");
        // The highest skill equals the top level: some card has reached it, and none has gone past
        // it.
        Host.ReadBalances(Client.PlayerId).CardSkills.Values.Max().ShouldBe(CardCurve.TopSkillLevel);

        // The result_type decides what a letter brings: a new card brings its level and one skill
        // level, a copy one more skill level, a copy too many the items listed in its result.
        // Otherwise it is the item and count named on the letter itself.
        static IEnumerable<(string, int)> Goods(JsonNode given)
        {
            var result = given["card_result"]!;
            var card = (int)result["card_id"]!;
            return (GachaResultType)(int)result["result_type"]! switch
            {
                GachaResultType.Gain => [Level(card, (int)result["card_lv"]!), Skill(card, 1)],
                GachaResultType.Overlaid => [Skill(card, 1)],
                GachaResultType.Release => result["item"]!.AsArray().Select(item => Item((int)item!["id"]!, (int)item["count"]!)),
                _ => [Item((int)given["item_id"]!, (int)given["get_count"]!)],
            };
        }
    }

    /// <summary>
    /// The wait is 22 hours, or 11 for a VIP, and joining also shortens a wait that is under way.
    /// From noon the letter is back at 10:00 the next day, or at 23:00 the same day.
    /// </summary>
    [Theory]
    [InlineData("nobody", 22)]
    [InlineData("who joined before", 11)]
    [InlineData("who joins while it is away", 11)]
    public async Task A_free_letter_is_there_again_at_the_hour_that_the_board_names(string vip, int hours)
    {
        const int free = 501;
        if (vip == "who joined before")
            await JoinVip();
        async Task<int> Open() => PlainClient.Status(await Client.Send("gacha/buy", new { mode_id = free }));
        (await Open()).ShouldBe(1);
        if (vip == "who joins while it is away")
            await JoinVip();
        var mode = (await Shown()).SelectMany(row => row["mode"]!.AsArray()).Single(mode => (int)mode!["id"]! == free)!;
        var wait = Wire.Date((string?)mode["end"])!.Value - Host.game.Clock.Now;
        wait.ShouldBe(TimeSpan.FromHours(hours));
        // One second before the named end is still refused, and the end itself is open, so the
        // limit is inclusive.
        Clock.Now += wait - TimeSpan.FromSeconds(1);
        (await Open()).ShouldBe(Refused);
        Clock.Now += TimeSpan.FromSeconds(1);
        (await Open()).ShouldBe(1);
    }

    [Theory]
    [InlineData(249, false)]
    [InlineData(250, true)]
    public async Task After_a_free_letter_a_sale_is_offered_only_to_who_can_pay_for_it(int gems, bool isOffered)
    {
        const int free = 501,
            money = 2;
        var owned = Host.ReadBalances(Client.PlayerId).Items[Gem];
        // Takes off the surplus so that 249 or 250 gems remain, one on either side of the limit
        // for the offer. The player must own at least that many, or the quantity turns negative.
        await Client.Do("shop/supply", new { type = money, quantity = owned - gems });
        var offers = (await Client.Do("gacha/buy", new { mode_id = free }))["guerilla_sale"]!["list"]!.AsArray();
        offers.Count.ShouldBe(isOffered ? 1 : 0);
    }

    [Fact]
    public async Task The_birthday_greeting_and_its_gifts_come_once_in_each_year()
    {
        async Task<int> Viewed() => (int)(await Client.Do("info/getHomeData"))["event_birth_day"]!["is_view"]!;

        foreach (var daysToNext in new[] { 366, 365, 365 })
        {
            (await Viewed()).ShouldBe(0);
            await Client.Do("info/viewEventUrl", new { event_id = 7 });
            (await Viewed()).ShouldBe(1);
            Clock.Now += TimeSpan.FromDays(daysToNext);
            // The clock already stands on the next birthday, so this takes the gift of the new
            // year: on 14 March of 2028, 2029 and 2030.
            await Client.Do("info/receiveLoginBonusList", new { login_bonus_id = 4 });
        }
    }

    [Fact]
    public async Task The_birthday_lasts_from_midnight_to_midnight_and_brings_one_gift()
    {
        async Task<bool> IsPartyOn() => (int)(await Client.Do("info/getHomeData"))["event_birth_day"]!["id"]! > 0;
        var gift = new { login_bonus_id = 4 };

        Clock.Now += TimeSpan.FromHours(11.5);
        (await IsPartyOn()).ShouldBeTrue();
        Clock.Now += TimeSpan.FromHours(1);
        (await IsPartyOn()).ShouldBeFalse();

        // An evening a year later that goes on past midnight.
        Clock.Now += TimeSpan.FromDays(365) - TimeSpan.FromHours(1);
        (await IsPartyOn()).ShouldBeFalse();
        // It was 00:30 on 15 March 2027; 365 days on, less an hour, is 23:30 on 13 March 2028.
        // This hour leads into the birthday, at 00:30.
        Clock.Now += TimeSpan.FromHours(1);
        (await IsPartyOn()).ShouldBeTrue();
        await Client.Do("info/receiveLoginBonusList", gift);
        // At 12:30 it is still the birthday, so the refusal below comes from the gift already
        // taken and not from the day being over.
        Clock.Now += TimeSpan.FromHours(12);
        (await IsPartyOn()).ShouldBeTrue();
        PlainClient.Status(await Client.Send("info/receiveLoginBonusList", gift)).ShouldBe(Refused);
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
            Clock.Now += TimeSpan.FromDays(365);
        }
    }
}

/// <summary>A newcomer who was born on 29 February, from the evening before on.</summary>
public sealed class LeapDayTests() : PlayerTests("new", new(2027, 2, 28, 19, 0, 0, TimeSpan.Zero))
{
    [Fact]
    public async Task Who_was_born_on_a_leap_day_has_a_birthday_in_every_year()
    {
        await Client.Do("user/setUserName", new { name = "Leap", birthday = "2000-02-29" });
        (int Days, bool IsBirthday)[] calendar = [(0, false), (1, true), (2, false), (366, true), (367, false)];
        var firstDay = Clock.Now;
        // A common year has the birthday on 1 March, a leap year on 29 February itself. Counted
        // from 28 February 2027, day 1 is 1 March 2027 and day 366 is 29 February 2028; day 367,
        // which is 1 March 2028, is an ordinary day again.
        foreach (var (days, isBirthday) in calendar)
        {
            Clock.Now = firstDay.AddDays(days);
            var party = (await Client.Do("info/getHomeData"))["event_birth_day"]!;
            ((int)party["id"]! > 0).ShouldBe(isBirthday, $"{days} days later");
        }
    }
}
