using GameServer;
using Pack.Tables;
using Shouldly;
using Tests.Server;
using Xunit;

namespace Tests.Content;

/// <summary>The game's own tables, played for a month: the balance that the designer promises.</summary>
public sealed class SeasonTest(ITestOutputHelper output) : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("season").FullName;
    readonly TestClock clock = new();
    Host host = null!;

    public async ValueTask InitializeAsync()
    {
        new Book(new(Path.Combine(Pack.Source.FindRoot(), "content"))).WriteTo(folder);
        host = await Host.StartAsync(
            new HostOptions
            {
                DataFolder = folder,
                ContentFolder = folder,
                TablesFolder = folder,
                Time = clock,
                Seed = 1,
            }
        );
    }

    public async ValueTask DisposeAsync()
    {
        await host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task The_first_duel_is_won_untouched_and_the_second_when_played()
    {
        const int first = 11104;
        const int second = 11106;
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        using var duels = new RealDuels(await client.Do("meta/getData", new { language_id = 2 }));
        var beginner = new Evening(client, clock, new Random(1), folder, duels);
        await beginner.LookAtCards();
        duels.Chance(first, beginner.TroupeFor(first), isPlayed: false).ShouldBe(1);
        // Even without the first ten letters, which the prologue opens before it.
        duels.Chance(second, beginner.TroupeFor(second)).ShouldBeGreaterThan(.95);
    }

    [Fact]
    public async Task A_month_of_evenings_has_no_dead_end_and_something_new_each_week()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira", birthday = "2000-10-09 00:00:00 +00:00" });
        await client.Do("gacha/buy", new { mode_id = 101 });
        await client.Do("system/stepTutorial", new { tutorial_type = 1, tutorial_step = 19 });
        using var duels = new RealDuels(await client.Do("meta/getData", new { language_id = 2 }));
        var player = new Evening(client, clock, new Random(1), folder, duels);
        int ended = 0,
            letters = 0;
        for (var day = 1; day <= 30; day++)
        {
            clock.Now = new DateTimeOffset(2026, 3, 2, 3, 30, 0, TimeSpan.Zero).AddDays(day);
            await player.Play();
            var (story, secret) = (player.ClearedScenes(1), player.ClearedScenes(2));
            if (ended == 0 && story >= 16)
                ended = day;
            output.WriteLine(
                $"{day, 2}: level {player.Level}, power {player.Troupe([]).Power:0}, story {story}/16, secret {secret}/10, duels {player.Duels} lost {player.Losses}, "
                    + $"letters {player.Draws}, cards {player.Cards.Count}, gems {player.Count(1)}, tokens {player.Count(3)}, notes {player.Count(41)}/{player.Count(42)}, scraps {player.Count(4)}"
            );
            if (day % 7 != 0)
                continue;
            (player.Draws - letters).ShouldBeInRange(20, 100, $"letters in the week up to day {day}");
            letters = player.Draws;
        }
        foreach (var (part, (odds, chance)) in player.FirstTries)
            output.WriteLine($"{part}: first tried at odds {odds:0.00}, won {chance:0%}");
        // A duel that the forecast calls even is mostly won, but not always; other seeds give 84 to 96 %.
        player.FirstTries.Values.Where(first => first.Odds < 1.2).Average(first => first.Chance).ShouldBeInRange(.68, .98);
        ended.ShouldBeInRange(14, 28);
        player.ClearedScenes(2).ShouldBeInRange(5, 24); // something is left to reach
        player.Level.ShouldBeInRange(25, 40);
        player.Cards.Count.ShouldBeInRange(40, 54);
        // Nothing piles up that cannot be spent.
        player.Count(3).ShouldBeInRange(0, 50_000);
        player.Count(1).ShouldBeInRange(0, 300);
    }
}
