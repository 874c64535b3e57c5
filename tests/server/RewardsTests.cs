namespace Tests.Server;

using System.Text.Json.Nodes;
using GameServer;
using Shouldly;
using Xunit;
using static Tests.Server.Purse;

/// <summary>Stamp cards and presents on the game's own tables. It begins on a Saturday, nine days before the Fog Ball ends.</summary>
public sealed class RewardsTests() : PlayerTests("played", new(2027, 2, 6, 19, 0, 0, TimeSpan.Zero))
{
    const int Weekly = 1,
        Sunday = 5,
        FogNights = 6,
        InARow = 7;

    /// <summary>The card's place after some days; 0 if it is not offered.</summary>
    async Task<int> PlaceAfter(int days, int id)
    {
        Clock.Now += TimeSpan.FromDays(days);
        var cards = (await Client.Do("info/getLoginBonusList"))["login_bonus"]!["list"]!.AsArray();
        return (int?)cards.FirstOrDefault(card => (int)card!["login_bonus_id"]! == id)?["get_no"] ?? 0;
    }

    async Task<JsonArray> Receive(int id) =>
        (await Client.Do("info/receiveLoginBonusList", new { login_bonus_id = id }))["login_bonus_result"]!["list"]!.AsArray();

    [Fact]
    public async Task What_was_not_fetched_on_a_day_comes_with_the_next_stamp()
    {
        foreach (var place in new[] { 4, 5, 6, 7, 7 })
            (await PlaceAfter(1, Weekly)).ShouldBe(place, "the last reward waits");
        (await Receive(Weekly)).Count.ShouldBe(4);
        (await PlaceAfter(1, Weekly)).ShouldBe(1);
        (await Receive(Weekly)).Count.ShouldBe(1);
    }

    [Fact]
    public async Task The_day_card_gives_everything_once_and_only_on_its_day()
    {
        (await PlaceAfter(1, Sunday)).ShouldBe(1);
        (await Receive(Sunday)).Count.ShouldBe(3);
        PlainClient.Status(await Client.Send("info/receiveLoginBonusList", new { login_bonus_id = Sunday })).ShouldBe(-9);
        (await PlaceAfter(1, Sunday)).ShouldBe(0);
    }

    [Fact]
    public async Task Period_cards_run_with_their_event_and_a_gap_restarts_only_the_one_that_counts_days_in_a_row()
    {
        (await PlaceAfter(3, FogNights)).ShouldBe(2);
        (await PlaceAfter(6, FogNights)).ShouldBe(0);
        await Receive(InARow);
        (await PlaceAfter(1, InARow)).ShouldBe(2);
        await Receive(InARow);
        (await PlaceAfter(2, InARow)).ShouldBe(1);
        var place = 0;
        for (var day = 0; place == 0 && day < 365; day++)
            place = await PlaceAfter(1, FogNights);
        place.ShouldBe(1, "the next run of the event has a fresh card");
    }

    [Fact]
    public async Task An_event_s_card_comes_with_it_also_to_who_was_here_earlier_that_day()
    {
        Clock.Now += TimeSpan.FromHours(8 * 24 + 7);
        (await PlaceAfter(0, InARow)).ShouldBe(0);
        Clock.Now += TimeSpan.FromHours(1.5);
        (await PlaceAfter(0, InARow)).ShouldBe(1);
    }

    [Theory]
    [InlineData(18, 1)]
    [InlineData(19, 0)]
    public async Task A_card_for_days_in_a_row_begins_only_while_it_can_still_be_filled(int days, int place) =>
        (await PlaceAfter(days, InARow)).ShouldBe(place);

    [Fact]
    public async Task Only_a_player_who_stayed_away_is_welcomed_back()
    {
        const int comeback = 3;
        for (var day = 0; day < 16; day++)
            (await PlaceAfter(1, comeback)).ShouldBe(0, "the game was left open, but played each day");
        (await PlaceAfter(13, comeback)).ShouldBe(0);
        (await PlaceAfter(14, comeback)).ShouldBe(1);
        foreach (var next in new[] { 2, 3, 0 })
        {
            await Receive(comeback);
            (await PlaceAfter(1, comeback)).ShouldBe(next);
        }
    }

    [Fact]
    public async Task Each_day_brings_what_its_stamp_card_shows_and_a_full_one_begins_anew()
    {
        const int beginner = 2,
            frameOwnedBefore = 80001;
        var places = new Dictionary<int, List<int>> { [Weekly] = [], [beginner] = [] };
        for (var day = 0; day < 11; day++)
        {
            Clock.Now += TimeSpan.FromDays(1);
            foreach (var card in (await Client.Do("info/getLoginBonusList"))["login_bonus"]!["list"]!.AsArray())
            {
                var id = (int)card!["login_bonus_id"]!;
                var place = (int)card["get_no"]!;
                if (places.TryGetValue(id, out var stamps))
                    stamps.Add(place);
                var today = card["reward"]!.AsArray().Where(reward => id == Sunday || (int)reward!["reward_no"]! == place);
                (await Changes(() => Receive(id))).ShouldBe(
                    Owed(today.SelectMany(Goods!).Select(thing => thing == Entry(frameOwnedBefore) ? Item(Scrap, 10) : thing)),
                    $"card {id}, day {place}"
                );
            }
        }
        places[Weekly].ShouldBe([4, 5, 6, 7, 1, 2, 3, 4, 5, 6, 7]);
        places[beginner].ShouldBe([4, 5, 6, 7]);
    }

    [Fact]
    public async Task A_present_waits_as_long_as_it_says()
    {
        async Task<List<(int Id, DateTimeOffset? Limit)>> Box() =>
            [
                .. (await Client.Do("info/getHomeData"))["present"]!["list"]!
                    .AsArray()
                    .Select(present => ((int)present!["id"]!, Wire.Date((string?)present["limit_time"]))),
            ];
        var all = await Box();
        var limits = all.Select(present => present.Limit).OfType<DateTimeOffset>().Distinct().Order().ToList();
        limits.Count.ShouldBe(3);
        foreach (var limit in limits)
        {
            Clock.Now += limit - Host.game.Clock.Now - TimeSpan.FromSeconds(1);
            all.Where(present => present.Limit is null || present.Limit >= limit).Except(await Box()).ShouldBeEmpty();
            Clock.Now += TimeSpan.FromSeconds(1);
            (await Box()).ShouldNotContain(present => present.Limit <= limit);
        }

        Clock.Now += TimeSpan.FromDays(365);
        (await Box()).ShouldContain(present => present.Limit == null);
        var request = new { present = all.Select(present => new { present_id = present.Id }) };
        (await Changes(() => Client.Do("info/getPresent", request))).ShouldBe(Owed(Item(Gem, 100)), "the rest has expired");
    }
}
