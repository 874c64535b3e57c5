using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;

namespace Engine;

/// <summary>Hands large pictures to the graphics card over several frames; else the first frame of a screen would do it for all.</summary>
static class Uploads
{
    const int LeastPixels = 512 * 512;
    static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(6),
        LongestWait = TimeSpan.FromMilliseconds(200);
    static readonly ConcurrentQueue<Texture> queue = new();
    static readonly ManualResetEventSlim isEmpty = new(true);

    /// <summary>Safe on workers.</summary>
    public static void Add(Texture texture)
    {
        if (Host.Current is not WindowHost || texture.Width * texture.Height < LeastPixels)
            return;
        queue.Enqueue(texture);
        isEmpty.Reset();
    }

    /// <summary>For workers only. The wait is limited, because a minimised window uploads nothing.</summary>
    public static void WaitUntilDone() => isEmpty.Wait(LongestWait);

    /// <summary>Uploads until this frame's budget is used up. The copies stay in the context's cache, where drawing finds them.</summary>
    public static void Run(GRContext card)
    {
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < FrameBudget && queue.TryDequeue(out var texture))
            if (texture.IsLoaded)
                texture.Image.ToTextureImage(card, mipmapped: false, budgeted: true)?.Dispose();
        if (queue.IsEmpty)
            isEmpty.Set();
    }
}
