namespace Engine;

using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>
/// Tells frames that the machine held up from those that the game made slow. Some hosts of virtual machines take memory
/// away for a moment, up to twice a second, which adds 10 to 20 ms to whatever runs. The next access to a large page
/// then takes 20 microseconds and more instead of a tenth of one.
/// </summary>
public sealed class HostPauses
{
    const int Pages = 7,
        PageSize = 2 << 20;
    static readonly TimeSpan slow = TimeSpan.FromMicroseconds(2);

    // One page more, as the first may begin in the middle.
    readonly SKBitmap memory = PixelMemory.Create(PageSize / 4, Pages + 1);

    /// <summary>Whether memory was taken away since the last call.</summary>
    public bool Passed()
    {
        var slow = 0;
        for (var page = 0; page < Pages; page++)
        {
            var start = Stopwatch.GetTimestamp();
            Marshal.WriteByte(memory.GetPixels(), (page + 1) * PageSize - 1, 1);
            if (Stopwatch.GetElapsedTime(start) > HostPauses.slow)
                slow++;
        }
        return slow > Pages / 2;
    }
}
