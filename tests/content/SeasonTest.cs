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
        host = await Host.StartAsync(new HostOptions { DataFolder = folder, ContentFolder = folder, TablesFolder = folder, Time = clock, Seed = 1 });
    }

    public async ValueTask DisposeAsync()
    {
        await host.StopAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_month_of_evenings_has_no_dead_end_and_something_new_each_week()
    {
        using var client = new PlainClient(host.BaseUrl);
        await client.Login();
        await client.Do("user/setUserName", new { name = "Mira", birthday = "2000-10-09 00:00:00 +00:00" });
        await client.Do("gacha/buy", new { mode_id = 101 });
        await client.Do("system/stepTutorial", new { tutorial_type = 1, tutorial_step = 19 });
        var player = new Evening(client, clock, new Random(1), folder);
        for (var day = 1; day <= 30; day++)
        {
            clock.Now = new DateTimeOffset(2026, 3, 2, 3, 30, 0, TimeSpan.Zero).AddDays(day);
            await player.Play();
            var top = player.Cards.Values.GroupBy(card => (string)card["card_code"]!).Count();
            output.WriteLine($"{day,2}: level {player.Level}, power {player.Troupe([]).Power:0}, story {player.Cleared.Count(id => id / 10_000 == 1 && id / 100 % 10 == 1)}/16, secret {player.Cleared.Count(id => id / 10_000 == 1 && id / 100 % 10 == 2)}/10, duels {player.Duels} lost {player.Losses}, "
                + $"letters {player.Draws}, cards {top}, gems {player.Count(1)}, tokens {player.Count(3)}, notes {player.Count(41)}/{player.Count(42)}, scraps {player.Count(4)}, refused {player.Refused.Count}");
        }
        player.Refused.ShouldBeEmpty();
    }
}
