using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The memory of pictures, which the system's allocator hands out.</summary>
public static partial class SystemMemory
{
    const int MapThreshold = -3, LargeBlock = 256 * 1024;

    /// <summary>Has freed pictures go back to the system. By itself the C library of most Linux systems learns to keep them: two hundred megabytes after an evening of changing screens.</summary>
    public static void GiveBackPictures()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { SetOption(MapThreshold, LargeBlock); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { /* Other libraries do so anyway. */ }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
