namespace Engine;

using System.Numerics;

/// <summary>The layout's size and how it lies in the window; the only pixel grid the client sees.</summary>
public static class Screen
{
    public const int Height = 750,
        MinWidth = 1334,
        MaxWidth = 1750;

    /// <summary>Layout width: 1334 at 16:9 to 1750 at 7:3.</summary>
    public static int Width { get; private set; } = MinWidth;
    public static Vector2 Size => new(Width, Height);

    /// <summary>Size of the whole picture in real pixels, bars included.</summary>
    public static int PixelWidth { get; private set; } = MinWidth;
    public static int PixelHeight { get; private set; } = Height;

    /// <summary>Real pixels per layout unit.</summary>
    public static float PixelsPerUnit { get; private set; } = 1;

    /// <summary>Real pixels from the top left of the window to that of the layout: the bars.</summary>
    public static Vector2 PixelOffset { get; private set; }

    /// <summary>Part of the real resolution that is drawn: 0.5, 0.75 or 1.</summary>
    public static float RenderScale
    {
        get;
        set
        {
            value =
                value <= 0.5f ? 0.5f
                : value < 1 ? 0.75f
                : 1;
            if (field == value)
                return;
            field = value;
            Version++;
        }
    } = 1;

    /// <summary>Drawn pixels per layout unit, <see cref="RenderScale"/> counted in.</summary>
    public static float DrawScale => PixelsPerUnit * RenderScale;

    /// <summary>Counts up whenever the size in layout units or in pixels changed.</summary>
    public static int Version { get; private set; }

    /// <summary>Fits the layout into a window of so many real pixels.</summary>
    public static void Resize(int pixelWidth, int pixelHeight)
    {
        pixelWidth = Math.Max(1, pixelWidth);
        pixelHeight = Math.Max(1, pixelHeight);
        if (pixelWidth == PixelWidth && pixelHeight == PixelHeight)
            return;
        var exact = (double)Height * pixelWidth / pixelHeight;
        Width = Math.Clamp((int)Math.Ceiling(exact / 2 - 1e-6) * 2, MinWidth, MaxWidth);
        PixelWidth = pixelWidth;
        PixelHeight = pixelHeight;
        // Rounding up to an even width must not open a hairline bar, so within one unit the height decides.
        float fit = (float)pixelWidth / Width,
            tall = (float)pixelHeight / Height;
        PixelsPerUnit = Width - exact is >= 0 and < 2 ? tall : Math.Min(fit, tall);
        var bars = (new Vector2(pixelWidth, pixelHeight) - Size * PixelsPerUnit) / 2;
        // A layout that is larger by a rounding error must not leave a line free at the other side.
        PixelOffset = Vector2.Max(new(MathF.Floor(bars.X), MathF.Floor(bars.Y)), default);
        Version++;
    }

    /// <summary>Real pixels from the window's top left to layout units from the bottom left.</summary>
    public static Vector2 FromPixels(float x, float y) =>
        new((x - PixelOffset.X) / PixelsPerUnit, Height - (y - PixelOffset.Y) / PixelsPerUnit);

    /// <summary>Layout units from the bottom left to real pixels from the window's top left.</summary>
    public static Vector2 ToPixels(Vector2 place) =>
        new(place.X * PixelsPerUnit + PixelOffset.X, (Height - place.Y) * PixelsPerUnit + PixelOffset.Y);
}
