namespace Engine;

using System.Globalization;
using SkiaSharp;

/// <summary>A colour with parts from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1),
        Black = new(0, 0, 0),
        Clear = new(1, 1, 1, 0);

    /// <summary>Colours by name, for templates and text tags; the game registers its own.</summary>
    public static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = White,
        ["black"] = Black,
        ["clear"] = Clear,
        ["red"] = new(1, 0, 0),
        ["green"] = new(0, .5f, 0),
        ["blue"] = new(0, 0, 1),
        ["yellow"] = new(1, 1, 0),
        ["cyan"] = new(0, 1, 1),
        ["magenta"] = new(1, 0, 1),
        ["gray"] = new(.5f, .5f, .5f),
        ["grey"] = new(.5f, .5f, .5f),
        ["orange"] = new(1, .647f, 0),
        ["purple"] = new(.5f, 0, .5f),
    };

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Reads #RGB, #RRGGBB, #RRGGBBAA or a name.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        if (text.Length == 0)
            return false;
        if (text[0] != '#')
            return Names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out color);
        text = text[1..];
        if (!uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var n))
            return false;
        switch (text.Length)
        {
            case 3:
                color = Bytes((n >> 8 & 15) * 17, (n >> 4 & 15) * 17, (n & 15) * 17, 255);
                return true;
            case 6:
                color = Bytes(n >> 16 & 255, n >> 8 & 255, n & 255, 255);
                return true;
            case 8:
                color = Bytes(n >> 24 & 255, n >> 16 & 255, n >> 8 & 255, n & 255);
                return true;
            default:
                return false;
        }
    }

    static Color Bytes(uint r, uint g, uint b, uint a) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public SKColor ToSkia(float alpha = 1) => new(Byte(R), Byte(G), Byte(B), Byte(A * alpha));

    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + .5f);
}
