namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>What a graphic draws with: origin at the top left corner of its rectangle, x right, y down, layout units.</summary>
public sealed class Painter
{
    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>Alpha of the groups above the graphic, to multiply with its own.</summary>
    public float Alpha { get; internal set; } = 1;

    /// <summary>Size of the graphic's rectangle; use it instead of the node's, which may be gone when a frame is drawn again.</summary>
    public Vector2 Size { get; internal set; }

    /// <summary>Device pixels for one layout unit: choose the picture size by it.</summary>
    public float PixelScale { get; internal set; } = 1;

    /// <summary>How to scale a picture of so many pixels to so many layout units.</summary>
    public SKSamplingOptions Sampling(float pixels, float units) => ScaleBy(units * PixelScale / pixels);

    /// <summary>Small copies of a picture serve where it would flicker without; between two of them nothing is blended, which costs twice as much.</summary>
    public static SKSamplingOptions ScaleBy(float scale) => scale < Least ? small : Smooth;

    /// <summary>Pictures drawn smaller than this are taken from their small copies.</summary>
    public const float Least = .45f;

    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    static readonly SKSamplingOptions small = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    /// <summary>Reused by graphics; set all you need, leave nothing behind that others would not reset.</summary>
    public SKPaint Paint { get; } = new() { IsAntialias = true };
}
