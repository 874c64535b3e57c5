namespace Tests.Content;

using Shouldly;
using Tests.Client;
using Xunit;

/// <summary>The game's own tables, played from the first duel to the last scene: the balance that the designer promises.</summary>
public sealed class SeasonTests(ITestOutputHelper output)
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
    const int Players = 9;

    /// <summary>So many of the players go on until their troupes are grown.</summary>
    const int GrownPlayers = 2;
    const int EveningsToGrow = 6 * Week;

    /// <summary>So many of the players dance only a few duels an evening.</summary>
    const int CasualPlayers = 3;
    const int CasualDuels = 3;
    static readonly int[] lastSecretDuels = [14205, 15201, 15202, 15203, 15204, 15205];

    /// <summary>Plays with so many players at once. The number of each is the seed of their luck.</summary>
    static Task<T[]> SideBySide<T>(int players, Func<int, Task<T>> play) =>
        Task.WhenAll(Enumerable.Range(1, players).Select(seed => Task.Run(() => play(seed))));

    [Fact]
    public async Task The_first_evening_leads_from_a_duel_won_untouched_to_one_won_narrowly()
    {
        await using var stage = await Season.Begin(seed: 1);
        await stage.Player.LookAtCards();
        RealDuels.WeakestSkill.ShouldBeGreaterThanOrEqualTo(300, "a skill brings what three dancers do in a turn");
        // Even without the first ten letters, which the prologue opens before it.
        stage.Duels.Chance(FirstDuel, stage.Player.LineupFor(FirstDuel), Taps.None).ShouldBe(1);

        const int newcomers = 12;
        var evenings = await SideBySide(newcomers, seed => PlayFirstEvening(seed, stage.Duels));
        output.WriteLine(string.Join('\n', evenings));
        evenings.Average(evening => evening.JoinedSkills).ShouldBeGreaterThan(.5, "the first duel leaves time to try its lesson");
        evenings.Average(evening => evening.SecondHeeded).ShouldBeGreaterThan(.95, "who does what the rings say wins");
        evenings.Average(evening => evening.SecondUntouched).ShouldBeLessThan(.8, "the second duel is a contest");
        evenings.Min(evening => evening.Boss).ShouldBeGreaterThan(0, "unlucky letters stop nobody");
        evenings.Average(evening => evening.Boss).ShouldBeInRange(.55, .93, "who spends the gifts wins the last duel narrowly");
    }

    /// <summary>
    /// The chances to join two skills in the first duel, to win the second one untouched or by doing only what the rings say,
    /// and to win the last one by playing.
    /// </summary>
    readonly record struct FirstEvening(double JoinedSkills, double SecondUntouched, double SecondHeeded, double Boss);

    static async Task<FirstEvening> PlayFirstEvening(int seed, RealDuels duels)
    {
        await using var season = await Season.Begin(seed, duels);
        await season.PlayPrologue();
        await season.Player.LookAtCards();
        var firstTroupe = season.Player.LineupFor(FirstDuel);
        var joined = Enumerable
            .Range(1, 20)
            .Average(luck => duels.Dance(FirstDuel, firstTroupe, luck, Taps.Patient).Chain > 1 ? 1 : 0);
        await season.Player.GoStraightTo(SecondDuel);
        // The lesson before it hands a glow stick to one of them.
        var troupe = season.Player.LineupFor(SecondDuel) with { RainbowSticks = 1 };
        duels.Chance(SecondDuel, troupe, Taps.Casual).ShouldBeGreaterThanOrEqualTo(.75, $"seed {seed}");
        // The lesson holds up the troupe's first memory and says that its skill helps in the duel.
        troupe.Cards.Select(card => (int)card["card_id"]!).First(card => card > 2000).ShouldNotBe(CatOnTheBoard, $"seed {seed}");
        var untouched = duels.Chance(SecondDuel, troupe, Taps.None);
        var heeded = duels.Chance(SecondDuel, troupe, Taps.Patient with { Hearts = 0 });
        await season.Player.GoOnTo(FirstBoss);
        return new(joined, untouched, heeded, duels.Chance(FirstBoss, season.Player.LineupFor(FirstBoss), Taps.Casual));
    }

    [Fact]
    public async Task Without_any_luck_the_first_evenings_lead_past_the_next_duels()
    {
        await using var stage = await Season.Begin(seed: 1);
        // The end of chapter 1 on the first evening, then a duel of chapter 2 on each of the next two.
        int[] scenes = [8, 10, 12, 12];
        var players = await SideBySide(4, seed => PlayWithoutLuck(seed, stage.Duels, scenes.Length));
        foreach (var (evening, least) in scenes.Index())
            players.Min(days => days[evening].Story).ShouldBeGreaterThanOrEqualTo(least, $"evening {evening + 1}");
    }

    async Task<List<Season.Day>> PlayWithoutLuck(int seed, RealDuels duels, int evenings)
    {
        await using var season = await Season.Begin(seed, duels);
        await season.PlayPrologue();
        season.Player.HasNoLuck = true;
        while (season.Days.Count < evenings)
            output.WriteLine($"no luck, seed {seed}, day {await season.PlayEvening()}");
        return season.Days;
    }

    /// <summary>They wait for no even forecast, so chapters 1 and 2 must be fair to weaker troupes, too.</summary>
    [Fact]
    public async Task Who_takes_each_lantern_at_once_seldom_loses_three_first_tries_in_a_row()
    {
        await using var stage = await Season.Begin(seed: 1);
        const int newcomers = 8;
        var players = await SideBySide(newcomers, seed => Rush(seed, stage.Duels));
        // One or two unlucky newcomers may, and with some seeds three.
        players.Count(player => player.LostInARow >= 3).ShouldBeLessThanOrEqualTo(newcomers / 2);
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
    /// One player's figures hang on the cards drawn, and any change of a reward draws others. So nearly all promises are kept by
    /// the mean of all players, with limits at least three standard deviations away from what other seeds bring.
    /// </summary>
    [Fact]
    public async Task Evenings_full_of_news_and_contests_lead_to_the_last_scene_within_a_month()
    {
        // Not played: it only lends its duels to the others.
        await using var stage = await Season.Begin(seed: 1);
        var table = new DuelTable(stage.Duels);
        var players = await SideBySide(Players, seed => Play(seed, table, stage.Duels));

        ShouldBeWonByDancingWell(table);
        players.Select(player => player.Problem).OfType<Exception>().ShouldBeEmpty();
        players.Average(player => player.Days.Count).ShouldBeInRange(23.1, 28, "weaker rivals would bring the last scene sooner");
        var evenings = players.SelectMany(player => player.Days).ToList();
        evenings
            .Average(day => day.News >= 2 ? 1 : 0)
            .ShouldBeGreaterThan(.92, "evenings with two new scenes, calls, chats or stories");

        // Those who dance only a few duels have the rest of chapter 1 before them on the second evening.
        var eager = players.SkipLast(CasualPlayers).ToList();
        eager.ShouldAllBe(player => player.Days.Take(2).Any(day => day.HadOpening), "the running event is introduced at once");
        eager
            .SelectMany(player => player.Days)
            .Average(day => day.Contests >= 4 ? 1 : 0)
            .ShouldBeGreaterThan(.75, "evenings with four duels worth dancing");
        eager.Average(player => player.LongestStop).ShouldBeLessThan(2.5, "a scene seldom takes more than three evenings");

        var bosses = players.SelectMany(player => player.BossSeconds).ToList();
        bosses.Count(seconds => seconds > LongestDuel).ShouldBeLessThan(bosses.Count / 5, "boss duels that drag on");
        players.Average(player => player.Secret).ShouldBeInRange(SecretDuels / 2, SecretDuels - 2, "something is left to reach");
        players
            .Average(player => player.OpenedStories)
            .ShouldBeInRange(.55, .8, "about two thirds of the stories that cost keys");
        players.Average(player => player.AwaitedCalls).ShouldBeLessThan(6, "most calls have come");
        players.Average(player => player.Keys).ShouldBeLessThan(8, "keys are worth something");
        players
            .Count(player => player.WasHeldByLevel)
            .ShouldBeLessThanOrEqualTo(Players / 3, "dancing brings the levels that chapters ask for");
        // Each of these opens the next, so one that no grown troupe can win would close all the rest.
        foreach (var duel in players.SelectMany(player => player.LastSecrets).GroupBy(duel => duel.Part, duel => duel.Odds))
            duel.Average().ShouldBeGreaterThan(.8, $"duel {duel.Key} is within reach even without glow sticks");
    }

    void ShouldBeWonByDancingWell(DuelTable table)
    {
        output.WriteLine(table.ToString());
        table.LostByLeaders().ShouldBeLessThan(.05, "whoever leads at the end has won");
        table.Tries.Average(tries => tries > 3 ? 1 : 0).ShouldBeLessThan(.05, "duels that take more than three tries");
        var chapters = Enumerable.Range(1, Chapters).ToList();
        foreach (var chapter in chapters)
        {
            table.Won(Taps.Casual, chapter).ShouldBeGreaterThan(.45, $"chapter {chapter}: half of the first tries are won");
            table.Won(Taps.None, chapter).ShouldBeLessThan(.35, $"chapter {chapter}: few win without dancing");
        }
        chapters.Average(chapter => table.Won(Taps.Casual, chapter)).ShouldBeLessThan(.82, "first tries stay a contest");
        chapters.Average(chapter => table.Won(Taps.None, chapter)).ShouldBeLessThan(.12, "hardly anybody wins without dancing");
        chapters
            .Average(chapter => table.Won(Taps.Patient, chapter) - table.Won(Taps.Casual, chapter))
            .ShouldBeGreaterThan(.07, "a skill kept for an answer is worth clearly more than one used at once");
    }

    sealed record Played(
        Exception? Problem,
        List<Season.Day> Days,
        int LongestStop,
        int Secret,
        double OpenedStories,
        int AwaitedCalls,
        int Keys,
        bool WasHeldByLevel,
        List<float> BossSeconds,
        List<(int Part, double Odds)> LastSecrets
    );

    async Task<Played> Play(int seed, DuelTable table, RealDuels duels)
    {
        await using var season = await Season.Begin(seed, duels);
        await season.PlayPrologue();
        var player = season.Player;
        if (seed > Players - CasualPlayers)
            player.DuelsAnEvening = CasualDuels;
        while (player.ClearedScenes(1) < StoryScenes && season.Days.Count < 8 * Week)
            output.WriteLine($"seed {seed}, day {await season.PlayEvening()}");
        foreach (var (part, troupe) in player.FirstTries.Where(first => first.Key > SecondDuel && Evening.IsOfStory(first.Key)))
            table.Add(part, troupe, player.Tries[part], seed);
        return new(
            Record.Exception(() => ShouldNeverBeStuck(season, $"seed {seed}")),
            [.. season.Days],
            season.LongestStop,
            season.Days[^1].Secret,
            player.OpenedStories / (double)player.LockedStories,
            player.AwaitedCalls,
            player.Count(StoryKey),
            player.WasHeldByLevel,
            [.. player.BossSeconds],
            seed <= GrownPlayers ? await GrowForTheLastSecretDuels(season) : []
        );
    }

    static async Task<List<(int Part, double Odds)>> GrowForTheLastSecretDuels(Season season)
    {
        while (season.Days.Count < EveningsToGrow)
            await season.PlayEvening();
        return [.. lastSecretDuels.Select(part => (part, season.Duels.Odds(part, season.Player.LineupFor(part))))];
    }

    static void ShouldNeverBeStuck(Season season, string who)
    {
        season.Player.Sales.ShouldBeGreaterThan(0, "after chapter 1 there are sales");
        var days = season.Days;
        days[^1].Story.ShouldBe(StoryScenes, $"{who}: even bad luck ends in the eighth week");
        foreach (var week in days.Chunk(Week).Where(week => week.Length == Week))
            (week[^1].Letters - week[0].Letters).ShouldBeInRange(10, 130, $"{who}: letters of a week");
        season.Player.Cards.Count.ShouldBeGreaterThanOrEqualTo(40, who);
        // Nothing piles up that cannot be spent.
        days.TakeLast(Week).Min(day => day.Tokens).ShouldBeLessThan(50_000, who);
    }
}
