using System.Collections;
using System.Diagnostics;
using Engine;

namespace KITRA.Debug;

public sealed partial class Drive
{
    readonly double[] frameTimes = new double[600];
    readonly long[] garbage = new long[600];
    long lastStamp, lastBytes;
    int measured;

    static IEnumerator Shot(string file)
    {
        yield return null;
        using var picture = Capture.Screen(scale: Screen.PixelsPerUnit);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        File.WriteAllBytes(file, Capture.ToPng(picture));
    }

    void MeasureFrame()
    {
        var (now, bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        if (lastStamp != 0)
        {
            frameTimes[measured % frameTimes.Length] = Stopwatch.GetElapsedTime(lastStamp, now).TotalMilliseconds;
            garbage[measured++ % garbage.Length] = bytes - lastBytes;
        }
        (lastStamp, lastBytes) = (now, bytes);
    }

    IEnumerator Stats()
    {
        var count = Math.Min(measured, frameTimes.Length);
        var times = frameTimes.Take(count).Order().ToArray();
        var p99 = count == 0 ? 0 : times[(int)(count * .99)];
        var mean = count == 0 ? 0 : times.Average();
        var nodes = Scenes.All.SelectMany(s => s.Roots).Sum(Count);
        Console.WriteLine(FormattableString.Invariant($"frames a second: {(mean > 0 ? 1000 / mean : 0):0.0}, p99: {p99:0.00} ms, garbage a frame: {(count == 0 ? 0 : garbage.Take(count).Average()):0} B, ") +
            FormattableString.Invariant($"memory: {Process.GetCurrentProcess().WorkingSet64 / 1048576.0:0} MB, drawn: {Renderer.Count}, nodes: {nodes}, routines: {Routines.Count}, textures: {Texture.LoadedCount}"));
        yield break;
    }

    static int Count(Node node) => 1 + node.Children.Sum(Count);
}
