using Shouldly;
using Xunit;

namespace Tests.Content;

/// <summary>The game's own tables, played from the first duel to the last scene: the balance that the designer promises.</summary>
public sealed class SeasonTest(ITestOutputHelper output)
{
    const int FirstDuel = 11104;
    const int SecondDuel = 11106;
    const int StoryScenes = 40;
    const int SecretDuels = 25;
    const int Week = 7;
    static readonly int[] LastSecretDuels = [14205, 15201, 15202, 15203, 15204, 15205];

    [Fact]
    public async Task The_first_duel_is_won_untouched_and_the_second_when_played()
    {
        await using var season = await Season.Begin(seed: 1);
        var beginner = season.Player;
        await beginner.LookAtCards();
        season.Duels.Chance(FirstDuel, beginner.LineupFor(FirstDuel), isPlayed: false).ShouldBe(1);
        // Even without the first ten letters, which the prologue opens before it.
        season.Duels.Chance(SecondDuel, beginner.LineupFor(SecondDuel)).ShouldBeGreaterThanOrEqualTo(.95);
    }

    [Fact]
    public async Task Evenings_lead_to_the_last_scene_in_four_to_six_weeks_and_four_of_five_first_tries_are_won()
    {
        var chances = new List<double>();
        var lengths = new List<int>();
        foreach (var seed in Enumerable.Range(1, 5))
        {
            await using var season = await Season.Begin(seed);
            await season.PlayPrologue();
            while (season.Player.ClearedScenes(1) < StoryScenes && season.Days.Count < 7 * Week)
                output.WriteLine($"seed {seed}, day {await season.PlayEvening()}");
            foreach (var (part, (odds, chance)) in season.Player.FirstTries.Where(first => first.Key > SecondDuel))
            {
                output.WriteLine($"seed {seed}, {part}: first tried at odds {odds:0.00}, won {chance:0%}");
                chances.Add(chance);
            }
            ShouldKeepThePromises(season, $"seed {seed}");
            lengths.Add(season.Days.Count);
            if (seed <= 2)
                await ShouldWinTheLastSecretDuelsWhenGrown(season, $"seed {seed}");
        }
        // One player's figures hang on the cards drawn, so these are taken over all five: some 170 first tries, each danced 20 times.
        chances.Average().ShouldBeInRange(.73, .87);
        lengths.Average().ShouldBeInRange(4 * Week, 6 * Week);
    }

    /// <summary>Each of these opens the next, so one that no grown troupe can win would close all the rest.</summary>
    async Task ShouldWinTheLastSecretDuelsWhenGrown(Season season, string who)
    {
        while (season.Days.Count < 8 * Week)
            await season.PlayEvening();
        foreach (var part in LastSecretDuels)
        {
            var troupe = season.Player.LineupFor(part);
            var chance = season.Duels.Chance(part, troupe);
            output.WriteLine($"{who}, {part}: grown, at odds {season.Duels.Odds(part, troupe):0.00}, won {chance:0%}");
            chance.ShouldBeGreaterThanOrEqualTo(.25, $"{who}: duel {part} without glow sticks");
        }
    }

    static void ShouldKeepThePromises(Season season, string who)
    {
        var days = season.Days;
        days[^1].Story.ShouldBe(StoryScenes, $"{who}: even bad luck ends in the seventh week");
        season.LongestStop.ShouldBeLessThanOrEqualTo(3, who);
        days[^1].Secret.ShouldBeInRange(SecretDuels / 2, SecretDuels - 1, $"{who}: something is left to reach");
        foreach (var week in days.Chunk(Week).Where(week => week.Length == Week))
            (week[^1].Letters - week[0].Letters).ShouldBeInRange(15, 120, $"{who}: letters of a week");
        season.Player.Cards.Count.ShouldBeGreaterThanOrEqualTo(40, who);
        // Nothing piles up that cannot be spent.
        days.TakeLast(Week).Min(day => day.Tokens).ShouldBeLessThan(50_000, who);
    }
}
