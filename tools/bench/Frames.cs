/*
 * Compares the engine's frame time for the busy screen with that of PlainScreen, which draws the
 * same scene by hand. Run warms both up, then lets them take turns in blocks and reports median,
 * 99th percentile and the engine's garbage. Ours and Plain both end in Finish, so the two times
 * stop at the same point. Save writes one picture from each side.
 */
namespace Bench;

using System.Diagnostics;
using Engine;

/// <summary>Frame cost of the busy screen, ours and plain Skia's taking turns in one window.</summary>
static class Frames
{
    static readonly int warmUp = Effort.Of(300),
        rounds = Effort.Of(12),
        perRound = Effort.Of(50);

    public static void Run(WindowHost host, string name, float blur)
    {
        FrameLoop.Reset();
        BusyScreen.Build(blur);
        using var plain = new PlainScreen(blur);
        Times ours = new(),
            theirs = new();
        for (var i = 0; i < warmUp; i++)
        {
            Ours(host);
            Plain(host, plain);
        }
        long garbage = 0;
        // Short blocks in turn spread a slow change in the machine's speed over both sides. The
        // usual 12 rounds of 50 give 600 frames each.
        for (var round = 0; round < rounds; round++)
        {
            // Counts only this thread and only the engine's block, so neither PlainScreen nor
            // other threads add to the garbage.
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < perRound; i++)
                ours.Add(Ours(host));
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            for (var i = 0; i < perRound; i++)
                theirs.Add(Plain(host, plain));
        }
        Report.Compare($"{name}, median", ours.At(.5), theirs.At(.5), "ms");
        Report.Compare($"{name}, 99th percentile", ours.At(.99), theirs.At(.99), "ms");
        Report.Line($"{name}, garbage", garbage / 1024.0 / (rounds * perRound), "KB a frame");
    }

    static double Ours(WindowHost host)
    {
        var start = Stopwatch.GetTimestamp();
        FrameLoop.Step(1 / 60.0);
        return Finish(host, start);
    }

    static double Plain(WindowHost host, PlainScreen plain)
    {
        var start = Stopwatch.GetTimestamp();
        var canvas = host.BeginDraw()!;
        plain.Draw(canvas, Clock.Time);
        host.Present();
        return Finish(host, start);
    }

    /// <summary>Counts the graphics card's work too, or what a driver without one does on other threads.</summary>
    static double Finish(WindowHost host, long start)
    {
        // The second true waits until the graphics card is done; otherwise the time would cover
        // little more than handing over the commands.
        host.Graphics.Flush(true, true);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Saves what both sides show, to be compared by eye.</summary>
    public static void Save(WindowHost host, float blur, string folder)
    {
        FrameLoop.Reset();
        BusyScreen.Build(blur);
        for (var i = 0; i < 20; i++)
            FrameLoop.Step(1 / 60.0);
        using (var picture = Capture.Screen())
            File.WriteAllBytes(Path.Combine(folder, "ours.png"), Capture.ToPng(picture));
        using var surface = host.CreateSurface(Screen.Width, Screen.Height);
        using var plain = new PlainScreen(blur);
        // Uses the clock as the engine's steps left it, so that moving things stand in the same
        // places in both pictures.
        plain.Draw(surface.Canvas, Clock.Time);
        using var other = surface.Snapshot();
        File.WriteAllBytes(Path.Combine(folder, "plain.png"), Capture.ToPng(other));
    }
}
