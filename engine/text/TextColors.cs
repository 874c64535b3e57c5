using SkiaSharp;

namespace Engine;

/// <summary>Colours as texts and templates write them: #RGB, #RRGGBB, #RRGGBBAA or a name.</summary>
public static class TextColors
{
    static readonly Dictionary<string, SKColor> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["aqua"] = new(0xFF00FFFF), ["black"] = new(0xFF000000), ["blue"] = new(0xFF0000FF), ["brown"] = new(0xFFA52A2A),
        ["cyan"] = new(0xFF00FFFF), ["darkblue"] = new(0xFF0000A0), ["fuchsia"] = new(0xFFFF00FF), ["green"] = new(0xFF008000),
        ["grey"] = new(0xFF808080), ["gray"] = new(0xFF808080), ["lightblue"] = new(0xFFADD8E6), ["lime"] = new(0xFF00FF00),
        ["magenta"] = new(0xFFFF00FF), ["maroon"] = new(0xFF800000), ["navy"] = new(0xFF000080), ["olive"] = new(0xFF808000),
        ["orange"] = new(0xFFFFA500), ["purple"] = new(0xFF800080), ["red"] = new(0xFFFF0000), ["silver"] = new(0xFFC0C0C0),
        ["teal"] = new(0xFF008080), ["white"] = new(0xFFFFFFFF), ["yellow"] = new(0xFFFFFF00),
    };
    static readonly Dictionary<string, SKColor>.AlternateLookup<ReadOnlySpan<char>> ByName = Names.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>Adds a name or gives an old one another colour.</summary>
    public static void Register(string name, SKColor color) => Names[name] = color;

    public static bool TryParse(ReadOnlySpan<char> text, out SKColor color)
    {
        if (text is ['"', .., '"'] && text.Length > 2) text = text[1..^1];
        if (text is not ['#', ..]) return ByName.TryGetValue(text, out color);
        color = default;
        var digits = text[1..];
        if (digits.Length is not (3 or 6 or 8) || digits.ContainsAnyExcept("0123456789abcdefABCDEF")) return false;
        uint value = uint.Parse(digits, System.Globalization.NumberStyles.HexNumber);
        color = digits.Length switch
        {
            3 => new((byte)((value >> 8) * 17), (byte)((value >> 4 & 15) * 17), (byte)((value & 15) * 17)),
            6 => new(0xFF000000 | value),
            _ => new(value >> 8 | value << 24),
        };
        return true;
    }
}
