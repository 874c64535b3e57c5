using System.Runtime.InteropServices;

namespace Engine;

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

    /// <summary>Returns the free gaps between what is still in use; takes some milliseconds, so it belongs on a worker.</summary>
    internal static void Trim()
    {
        if (isAdjustable)
            TrimHeaps(0);
    }

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int TrimHeaps(nuint spare);

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
