namespace Engine;

using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>Lays decoded pictures into pages of their own. In the heap each one that is released would leave a gap that smaller things soon spoil for the next.</summary>
static partial class PixelMemory
{
    const int Least = 64 << 10,
        LargePage = 2 << 20,
        ReadWrite = 3,
        PrivateAnonymous = 0x22,
        UseLargePages = 14;

    static readonly SKBitmapReleaseDelegate unmap = static (address, length) => Unmap(address, (nuint)length);

    /// <summary>An empty bitmap, all zero.</summary>
    public static SKBitmap Create(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);
        if (!OperatingSystem.IsLinux() || info.BytesSize < Least)
            return new(info);
        var length = (nuint)info.BytesSize64;
        var address = Map(0, length, ReadWrite, PrivateAnonymous, -1, 0);
        if (address == -1)
            throw new OutOfMemoryException($"no memory for a picture of {width} by {height}");
        // Filled for the first time, a large page interrupts the decoder once, its 512 small ones each.
        if (length >= LargePage)
            Advise(address, length, UseLargePages);
        var bitmap = new SKBitmap();
        bitmap.InstallPixels(info, address, info.RowBytes, unmap, length);
        return bitmap;
    }

    [LibraryImport("libc", EntryPoint = "mmap")]
    private static partial nint Map(nint wish, nuint length, int protection, int flags, int file, nint offset);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint address, nuint length, int advice);

    [LibraryImport("libc", EntryPoint = "munmap")]
    private static partial int Unmap(nint address, nuint length);
}
