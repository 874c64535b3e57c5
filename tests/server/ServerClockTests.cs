namespace Tests.Server;

using GameServer;
using Shouldly;
using Xunit;

public sealed class ServerClockTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("clock-test").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>The hours by which the host's clock moves from one look to the next, and those that the game then has lived.</summary>
    [Theory]
    [InlineData(new[] { 5, -72, 8, 24 }, 37)] // was ahead and is put right
    [InlineData(new[] { -219000, 1, 219002 }, 3)] // an empty battery
    [InlineData(new[] { -219000, 1, 218998, 5 }, 4)] // put right by hand, an hour short
    [InlineData(new[] { -72, 72, -72, 72, -72, 72 }, 0)]
    [InlineData(new[] { 72, -72, 72, -72, 72, -72, 24 }, 96)]
    [InlineData(new[] { -720, -9, 10, -9, 10, -9, 10 }, 3)] // two systems on one computer that read its clock differently
    public void A_leap_that_puts_the_host_s_clock_right_is_no_passing_time(int[] steps, int hours)
    {
        foreach (var isRestarted in new[] { false, true })
        {
            using var database = Database.Open(Directory.CreateDirectory(Path.Combine(folder, $"{isRestarted}")).FullName);
            Schema.Update(database, _ => { });
            var host = new TestClock();
            var start = host.Now;
            var clock = new ServerClock(host);
            clock.Restore(database, firstDate: null);
            foreach (var step in steps)
            {
                host.Now += TimeSpan.FromHours(step);
                if (isRestarted)
                {
                    clock = new(host);
                    clock.Restore(database, firstDate: null);
                }
                _ = clock.Now;
            }
            (clock.Now - start).TotalHours.ShouldBe(hours, $"restarted: {isRestarted}");
        }
    }

    /// <summary>While the host is a year ahead, and three days after it was last right.</summary>
    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 368)]
    public void After_a_long_leap_the_time_stands_still_until_the_date_is_confirmed_or_put_right(bool isRight, int days)
    {
        using var database = Database.Open(folder);
        Schema.Update(database, _ => { });
        var host = new TestClock();
        var start = host.Now;
        new ServerClock(host).Restore(database, firstDate: null);

        host.Now += TimeSpan.FromDays(3);
        host.Error = TimeSpan.FromDays(365);
        foreach (var _ in new int[2])
        {
            var waiting = new ServerClock(host);
            waiting.Restore(database, firstDate: null);
            waiting.DateInDoubt.ShouldBe(host.GetUtcNow());
            waiting.Now.ShouldBe(start);
        }
        var clock = new ServerClock(host);
        clock.Restore(database, firstDate: null);
        if (isRight)
            clock.ConfirmDate();
        else
            host.Error = default;
        clock.DateInDoubt.ShouldBeNull();
        (clock.Now - start).TotalDays.ShouldBe(days);
    }
}
