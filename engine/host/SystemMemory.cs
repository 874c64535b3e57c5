namespace Engine;

using System.Globalization;
using System.Runtime.InteropServices;

/// <summary>The memory of pictures, which the system's allocator hands out.</summary>
public static partial class SystemMemory
{
    const int TrimThreshold = -1,
        MapThreshold = -3,
        MostHeaps = -8,
        Megabyte = 1 << 20;

    static bool isAdjustable;

    /// <summary>Has freed pictures go back to the system. By itself the C library of most Linux systems learns to keep them: two hundred megabytes after an evening of changing screens.</summary>
    public static void GiveBackPictures()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(MapThreshold, 2 * Megabyte);
            // What each frame needs and frees again must stay: every return of memory stops all cores for a moment.
            SetOption(TrimThreshold, 64 * Megabyte);
            // With a heap for each worker, what one has freed is of no use to the others.
            SetOption(MostHeaps, 2);
            isAdjustable = true;
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        { /* Other libraries do so anyway. */
        }
    }

    /// <summary>
    /// Has the system keep the game's objects in pages of two megabytes instead of four kilobytes. Some systems check twice
    /// a second which pages are in use, and the next frame then stumbles over each of them; `play` does the same for pictures.
    /// </summary>
    public static void UseLargePages()
    {
        const int largePages = 14;
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            var (from, to) = CollectorRange(File.ReadLines("/proc/self/maps"));
            Advise(from, to - from, largePages);
        }
        catch (Exception e) when (e is IOException or DllNotFoundException or EntryPointNotFoundException)
        { /* The game is only slower. */
        }
    }

    /// <summary>Where the collector keeps objects: around the largest piece of reserved addresses.</summary>
    /// <param name="maps">The process's memory map, a line a piece, by address.</param>
    internal static (nint From, nint To) CollectorRange(IEnumerable<string> maps)
    {
        (nint From, nint To) found = default,
            run = default;
        nint largest = 0;
        foreach (var line in maps)
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var isFile = words.Length > 5;
            if (isFile)
            {
                run = default;
                continue;
            }
            var ends = words[0].Split('-');
            var from = nint.Parse(ends[0], NumberStyles.HexNumber);
            var to = nint.Parse(ends[1], NumberStyles.HexNumber);
            run = from == run.To ? (run.From, to) : (from, to);
            if (to - from > largest)
            {
                largest = to - from;
                found = run;
            }
            else if (run.From == found.From)
                found = run;
        }
        return found;
    }

    /// <summary>Returns the free gaps between what is still in use; takes some milliseconds, so it belongs on a worker.</summary>
    internal static void Trim()
    {
        if (isAdjustable)
            TrimHeaps(0);
    }

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int TrimHeaps(nuint spare);

    [LibraryImport("libc.so.6", EntryPoint = "madvise")]
    private static partial int Advise(nint from, nint length, int advice);

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
