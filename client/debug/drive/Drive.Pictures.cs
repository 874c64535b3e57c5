namespace KITRA.Debug;

using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

public sealed partial class Drive
{
    readonly double[] frameTimes = new double[600],
        workTimes = new double[600];
    readonly long[] garbage = new long[600];
    long lastStamp,
        lastBytes;
    int measured;
    TimeSpan processor;

    /// <summary>Saves the picture, then checks the layout; what is still sliding into place gets a moment.</summary>
    IEnumerator Shot(string name)
    {
        const float settling = 2;
        HaveNextDrawn();
        yield return null;
        using (var picture = LastDrawn())
            Files.Write(PictureFile(name), Capture.ToPng(picture));
        var problems = LayoutCheck.Problems();
        for (var end = Clock.RealTime + settling; Clock.RealTime < end && !problems.TrueForAll(faults.IsExpected); )
        {
            yield return null;
            problems = [.. problems.Intersect(LayoutCheck.Problems())];
        }
        problems.RemoveAll(faults.TryAllow);
        if (problems.Count > 0)
            throw new DriveException(string.Join("\n  ", problems));
    }

    string PictureFile(string name) =>
        Path.HasExtension(name) ? name : Path.Combine(shots ?? Path.Combine(".build", "shots"), name + ".png");

    /// <summary>Headless nothing is drawn unless asked for, and afterwards is too late: a scene that ends takes its people with it.</summary>
    static void HaveNextDrawn()
    {
        if (Host.Current is HeadlessHost host)
            host.DrawNext = true;
    }

    static SKImage LastDrawn() => (Host.Current as HeadlessHost)?.Shot() ?? Capture.Screen(scale: Screen.PixelsPerUnit);

    /// <summary>The screen without its words, for a picture that serves every language. Numbers stay.</summary>
    IEnumerator Wordless(string name)
    {
        var words = new Shown()
            .Labels.Where(static label => Shown.Plain(label).Any(char.IsLetter))
            .Select(static label => (label, label.Color))
            .ToList();
        foreach (var (label, _) in words)
            label.Color = Color.Clear;
        yield return null;
        SaveScreen(PictureFile(name));
        foreach (var (label, colour) in words)
            label.Color = colour;
    }

    static void SaveScreen(string file)
    {
        using var picture = Capture.Screen(scale: Screen.PixelsPerUnit);
        Files.Write(file, Capture.ToPng(picture));
    }

    void MeasureFrame()
    {
        var now = Stopwatch.GetTimestamp();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        if (lastStamp != 0)
        {
            frameTimes[measured % frameTimes.Length] = Stopwatch.GetElapsedTime(lastStamp, now).TotalMilliseconds;
            workTimes[measured % workTimes.Length] = FrameLoop.WorkTime;
            garbage[measured++ % garbage.Length] = bytes - lastBytes;
            measurement?.AddFrame(Stopwatch.GetElapsedTime(lastStamp, now).TotalMilliseconds, bytes - lastBytes);
        }
        lastStamp = now;
    }

    /// <summary>Figures of the last 600 frames, or of so many that come now.</summary>
    IEnumerator Stats(DriveStep s)
    {
        if (s.Args.Length > 0)
        {
            measured = 0;
            processor = Environment.CpuUsage.TotalTime;
            yield return Frames((int)s.Number(0));
        }
        var count = Math.Min(measured, frameTimes.Length);
        if (count == 0)
            yield break;
        var times = frameTimes.Take(count).Order().ToArray();
        var work = workTimes.Take(count).Order().ToArray();
        var nodes = Scenes.All.SelectMany(s => s.Roots).Sum(Count);
        Console.WriteLine(
            string.Create(
                CultureInfo.InvariantCulture,
                $"frames a second: {1000 / times.Average():0.0}, frame p99: {times[(int)(count * .99)]:0.00} ms, "
            )
                + string.Create(
                    CultureInfo.InvariantCulture,
                    $"work a frame: {work[count / 2]:0.00} ms, work p99: {work[(int)(count * .99)]:0.00} ms, processor a frame: {(Environment.CpuUsage.TotalTime - processor).TotalMilliseconds / measured:0.0} ms, garbage a frame: {garbage.Take(count).Average():0} B, "
                )
                + string.Create(
                    CultureInfo.InvariantCulture,
                    $"memory: {Environment.WorkingSet / 1048576.0:0} MB, drawn: {Renderer.Count}, nodes: {nodes}, routines: {Routines.Count}, textures: {Texture.LoadedCount}"
                )
        );
    }

    /// <summary>The dearest graphics on the screen.</summary>
    static IEnumerator Costs(DriveStep s)
    {
        if (Host.Current is not WindowHost window)
            throw new DriveException("only a window has a graphics card");
        foreach (var (name, time) in Renderer.Costs(window).Take((int)s.Number(0, 20)))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{time:0.00} ms {name}"));
        yield break;
    }

    static int Count(Node node) => 1 + node.Children.Sum(Count);
}
