namespace Tests.Content;

using Shouldly;
using Tests.Client;
using Xunit;

/// <summary>The game's own tables, played from the first duel to the last scene: the balance that the designer promises.</summary>
public sealed class SeasonTest(ITestOutputHelper output)
{
    internal const int FirstDuel = 11104;
    const int SecondDuel = 11106;
    internal const int FirstBoss = 11108;
    const int SecondBoss = 12108;

    /// <summary>The memory that brings visits and no points.</summary>
    const int CatOnTheBoard = 2002;
    const int StoryScenes = 40;
    const int ScenesOfTwoChapters = 16;
    const int Chapters = 5;
    const int SecretDuels = 25;
    const int Week = 7;
    const float LongestDuel = 120;
    const int StoryKey = 45;
    const int Players = 8;
    const int GrownPlayers = 2;

    /// <summary>So many of the players dance only a few duels an evening.</summary>
    const int CasualPlayers = 2;
    const int CasualDuels = 3;
    static readonly int[] lastSecretDuels = [14205, 15201, 15202, 15203, 15204, 15205];

    [Fact]
    public async Task The_first_duel_is_won_untouched_and_the_second_by_playing()
    {
        const int newcomers = 4;
        await using var stage = await Season.Begin(seed: 1);
        await stage.Player.LookAtCards();
        // Even without the first ten letters, which the prologue opens before it.
        stage.Duels.Chance(FirstDuel, stage.Player.LineupFor(FirstDuel), Taps.None).ShouldBe(1);

        var untouched = new List<double>();
        for (var seed = 1; seed <= newcomers; seed++)
        {
            await using var season = await Season.Begin(seed, stage.Duels);
            await season.PlayPrologue();
            await season.Player.GoStraightTo(SecondDuel);
            // The lesson before it hands a glow stick to one of them.
            var troupe = season.Player.LineupFor(SecondDuel) with { RainbowSticks = 1 };
            season.Duels.Chance(SecondDuel, troupe, Taps.Casual).ShouldBeGreaterThanOrEqualTo(.9, $"seed {seed}");
            untouched.Add(season.Duels.Chance(SecondDuel, troupe, Taps.None));
            // The lesson holds up the troupe's first memory and says that its skill helps in the duel.
            troupe
                .Cards.Select(card => (int)card["card_id"]!)
                .First(card => card > 2000)
                .ShouldNotBe(CatOnTheBoard, $"seed {seed}");
        }
        untouched.Average().ShouldBeLessThan(.6, "it is a contest");
    }

    [Fact]
    public async Task Who_spends_the_first_evenings_gifts_wins_its_last_duel_narrowly()
    {
        const int newcomers = 6;
        var chances = new List<double>();
        await using var stage = await Season.Begin(seed: 1);
        for (var seed = 1; seed <= newcomers; seed++)
        {
            await using var season = await Season.Begin(seed, stage.Duels);
            await season.PlayPrologue();
            await season.Player.PlayFirstEvening(until: FirstBoss);
            chances.Add(season.Duels.Chance(FirstBoss, season.Player.LineupFor(FirstBoss), Taps.Casual));
        }
        output.WriteLine(string.Join(", ", chances.Select(chance => $"{chance:0%}")));
        chances.Min().ShouldBeGreaterThan(.4, "unlucky letters stop nobody");
        chances.Average().ShouldBeLessThan(.95);
    }

    [Fact]
    public async Task Without_any_luck_the_first_evenings_lead_past_the_next_duels()
    {
        const int players = 4;
        await using var stage = await Season.Begin(seed: 1);
        await Task.WhenAll(Enumerable.Range(1, players).Select(seed => Task.Run(() => PlayWithoutLuck(seed, stage.Duels))));
    }

    async Task PlayWithoutLuck(int seed, RealDuels duels)
    {
        await using var season = await Season.Begin(seed, duels);
        await season.PlayPrologue();
        season.Player.HasNoLuck = true;
        // The end of chapter 1 on the first evening, then a duel of chapter 2 on each of the next two.
        foreach (var scenes in new[] { 8, 10, 12, 12 })
        {
            output.WriteLine($"no luck, seed {seed}, day {await season.PlayEvening()}");
            season.Days[^1].Story.ShouldBeGreaterThanOrEqualTo(scenes, $"seed {seed}, evening {season.Days.Count}");
        }
    }

    /// <summary>They wait for no even forecast, so chapters 1 and 2 must be fair to weaker troupes, too.</summary>
    [Fact]
    public async Task Who_takes_each_lantern_at_once_does_not_lose_three_first_tries_in_a_row()
    {
        const int newcomers = 8;
        await using var stage = await Season.Begin(seed: 1);
        var players = await Task.WhenAll(Enumerable.Range(1, newcomers).Select(seed => Task.Run(() => Rush(seed, stage.Duels))));
        // One unlucky newcomer of eight may.
        players.Count(player => player.LostInARow >= 3).ShouldBeLessThanOrEqualTo(1);
        players.SelectMany(player => player.Tries).Average(tries => tries > 3 ? 1 : 0).ShouldBeLessThan(.08);
    }

    /// <summary>Returns the most first tries lost in a row, and how often each duel was danced until it was won.</summary>
    async Task<(int LostInARow, IEnumerable<int> Tries)> Rush(int seed, RealDuels duels)
    {
        await using var season = await Season.Begin(seed, duels);
        await season.PlayPrologue();
        while (season.Player.ClearedScenes(1) < ScenesOfTwoChapters && season.Days.Count < Week)
            await season.PlayEvening(isImpatient: true);
        season.Player.ClearedScenes(1).ShouldBeGreaterThanOrEqualTo(ScenesOfTwoChapters, $"impatient, seed {seed}");
        var (most, inARow) = (0, 0);
        var line = $"impatient, seed {seed}, day {season.Days.Count}:";
        var duelsOfStory = season
            .Player.FirstTries.Where(first => first.Key <= SecondBoss && Evening.IsOfStory(first.Key))
            .ToList();
        foreach (var (part, troupe) in duelsOfStory)
        {
            inARow = season.Player.LostAtFirst.Contains(part) ? inARow + 1 : 0;
            most = Math.Max(most, inARow);
            line += $" {part} {duels.Odds(part, troupe):0.00} {(inARow > 0 ? "lost" : "won")} ({season.Player.Tries[part]})";
        }
        output.WriteLine(line);
        return (most, duelsOfStory.Select(first => season.Player.Tries[first.Key]));
    }

    /// <summary>
    /// One player's figures hang on the cards drawn, and any change of a reward draws others. So the promises are kept by the
    /// mean of all players, with limits that chance alone does not reach. A single player must only never be stuck.
    /// </summary>
    [Fact]
    public async Task Evenings_full_of_news_and_contests_lead_to_the_last_scene_in_25_to_35_days()
    {
        // Not played: it only lends its duels to the others.
        await using var stage = await Season.Begin(seed: 1);
        var players = await Task.WhenAll(Enumerable.Range(1, Players).Select(seed => Task.Run(() => Play(seed, stage.Duels))));

        ShouldBeWonByDancingWell(players, stage.Duels);
        players.Select(player => player.Problem).OfType<Exception>().ShouldBeEmpty();
        players.Average(player => player.Days.Count).ShouldBeInRange(25, 35);
        // Casual players have the rest of chapter 1 before them.
        players
            .SkipLast(CasualPlayers)
            .ShouldAllBe(player => player.Days[1].BeganWithScene, "the second evening begins with a new scene");
        var evenings = players.SelectMany(player => player.Days).ToList();
        evenings
            .Average(day => day.News >= 2 ? 1 : 0)
            .ShouldBeGreaterThan(.92, "evenings with two new scenes, calls, chats or stories");
        players
            .SkipLast(CasualPlayers)
            .SelectMany(player => player.Days)
            .Average(day => day.Contests >= 4 ? 1 : 0)
            .ShouldBeGreaterThan(.8, "evenings with four duels worth dancing");
        players.Count(player => player.LongestStop > 1).ShouldBeLessThanOrEqualTo(Players / 4, "no scene takes three evenings");
        var bosses = players.SelectMany(player => player.BossSeconds).ToList();
        bosses.Count(seconds => seconds > LongestDuel).ShouldBeLessThan(bosses.Count / 20, "boss duels that drag on");
        players.Average(player => player.Secret).ShouldBeInRange(SecretDuels / 2, SecretDuels - 2, "something is left to reach");
        players
            .Average(player => player.OpenedStories)
            .ShouldBeInRange(.55, .8, "about two thirds of the stories that cost keys");
        // Each of these opens the next, so one that no grown troupe can win would close all the rest.
        foreach (var duel in players.SelectMany(player => player.LastSecrets).GroupBy(duel => duel.Part, duel => duel.Chance))
            duel.Average().ShouldBeGreaterThanOrEqualTo(.4, $"duel {duel.Key} without glow sticks");
    }

    void ShouldBeWonByDancingWell(Played[] players, RealDuels duels)
    {
        var table = new DuelTable(duels);
        foreach (var (seed, player) in players.Index())
        foreach (var (part, troupe) in player.FirstTries)
            table.Add(part, troupe, player.Tries[part], seed);
        output.WriteLine(table.ToString());

        table.LostByLeaders().ShouldBeLessThan(.05, "whoever leads at the end has won");
        table.Tries.Average(tries => tries > 3 ? 1 : 0).ShouldBeLessThan(.05, "duels that take more than three tries");
        var chapters = Enumerable.Range(1, Chapters).ToList();
        foreach (var chapter in chapters)
        {
            table
                .Won(Taps.Casual, chapter)
                .ShouldBeInRange(.45, chapter == 1 ? .95 : .85, $"chapter {chapter}: half of the first tries are won, or more");
            table.Won(Taps.None, chapter).ShouldBeLessThan(.1, $"chapter {chapter}: nobody wins without dancing");
        }
        chapters
            .Average(chapter => table.Won(Taps.Patient, chapter) - table.Won(Taps.Casual, chapter))
            .ShouldBeGreaterThan(.08, "a skill kept for an answer is worth clearly more than one used at once");
    }

    sealed record Played(
        Exception? Problem,
        List<Season.Day> Days,
        int LongestStop,
        int Secret,
        double OpenedStories,
        Dictionary<int, Lineup> FirstTries,
        Dictionary<int, int> Tries,
        List<float> BossSeconds,
        List<(int Part, double Chance)> LastSecrets
    );

    async Task<Played> Play(int seed, RealDuels duels)
    {
        await using var season = await Season.Begin(seed, duels);
        await season.PlayPrologue();
        if (seed > Players - CasualPlayers)
            season.Player.DuelsAnEvening = CasualDuels;
        while (season.Player.ClearedScenes(1) < StoryScenes && season.Days.Count < 8 * Week)
            output.WriteLine($"seed {seed}, day {await season.PlayEvening()}");
        var problem = Record.Exception(() => ShouldNeverBeStuck(season, $"seed {seed}"));
        return new(
            problem,
            [.. season.Days],
            season.LongestStop,
            season.Days[^1].Secret,
            season.Player.OpenedStories / (double)season.Player.LockedStories,
            season.Player.FirstTries.Where(first => first.Key > SecondDuel && Evening.IsOfStory(first.Key)).ToDictionary(),
            season.Player.Tries,
            season.Player.BossSeconds,
            seed <= GrownPlayers ? await TryTheLastSecretDuels(season) : []
        );
    }

    static async Task<List<(int Part, double Chance)>> TryTheLastSecretDuels(Season season)
    {
        while (season.Days.Count < 8 * Week)
            await season.PlayEvening();
        return [.. lastSecretDuels.Select(part => (part, season.Duels.Chance(part, season.Player.LineupFor(part), Taps.Casual)))];
    }

    static void ShouldNeverBeStuck(Season season, string who)
    {
        season.Player.Sales.ShouldBeGreaterThan(0, "after chapter 1 there are sales");
        season.Player.WasHeldByLevel.ShouldBeFalse("dancing brings the levels that chapters ask for");
        var days = season.Days;
        days[^1].Story.ShouldBe(StoryScenes, $"{who}: even bad luck ends in the eighth week");
        season.LongestStop.ShouldBeLessThanOrEqualTo(3, who);
        foreach (var week in days.Chunk(Week).Where(week => week.Length == Week))
            (week[^1].Letters - week[0].Letters).ShouldBeInRange(15, 120, $"{who}: letters of a week");
        season.Player.AwaitedCalls.ShouldBeLessThanOrEqualTo(6, $"{who}: most calls have come");
        season.Player.Count(StoryKey).ShouldBeLessThanOrEqualTo(15, $"{who}: keys are worth something");
        season.Player.Cards.Count.ShouldBeGreaterThanOrEqualTo(40, who);
        // Nothing piles up that cannot be spent.
        days.TakeLast(Week).Min(day => day.Tokens).ShouldBeLessThan(50_000, who);
    }
}
