using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>One shaped stretch of text; all lengths are parts of the font size, so it serves every size.</summary>
sealed class ShapedRun(int length)
{
    public readonly ushort[] Glyphs = new ushort[length];

    /// <summary>Index of the first letter that the glyph draws, from the start of the run.</summary>
    public readonly int[] Letters = new int[length];
    public readonly float[] Advances = new float[length];
    public readonly SKPoint[] Shifts = new SKPoint[length];
}

/// <summary>One face of a font file at one weight, ready for shaping and drawing.</summary>
sealed class FontFace
{
    // Letters and glyphs must match one to one, or no quad could be given for each letter.
    static readonly Feature[] Latin = [Off("liga"), Off("clig"), Off("calt"), Off("dlig")];

    // Kerning of kana is meant for proportional widths; with full ones it tears the grid.
    static readonly Feature[] Wide = [.. Latin, Off("kern")];
    static readonly Buffer Scratch = new();
    const int CacheLimit = 4000;

    readonly SKTypeface _typeface;
    readonly Font _font;
    readonly float _unit;
    readonly Feature[] _features;
    readonly bool _slanted;
    readonly Dictionary<string, ShapedRun> _runs = [];
    readonly Dictionary<string, ShapedRun>.AlternateLookup<ReadOnlySpan<char>> _runOf;
    readonly Dictionary<float, SKFont> _sizes = [];

    /// <summary>Draws colour pictures, which no outline or gradient may touch.</summary>
    public bool IsEmoji { get; }

    /// <summary>How often text was shaped and not found in the cache.</summary>
    public static int ShapeCount { get; private set; }

    public FontFace(SKTypeface typeface, bool wide, bool emoji, bool italic)
    {
        _typeface = typeface;
        _features = wide ? Wide : Latin;
        _slanted = italic && !emoji && typeface.FontSlant == SKFontStyleSlant.Upright;
        IsEmoji = emoji;
        _runOf = _runs.GetAlternateLookup<ReadOnlySpan<char>>();
        int unitsPerEm = Math.Max(1, typeface.UnitsPerEm);
        _unit = 1f / unitsPerEm;
        var face = new Face((_, tag) => ReadTable(typeface, tag)) { UnitsPerEm = unitsPerEm };
        _font = new Font(face);
        _font.SetScale(unitsPerEm, unitsPerEm);
        _font.SetFunctionsOpenType();
        if (typeface.VariationDesignPositionCount > 0)
            _font.SetVariations([
                .. typeface.VariationDesignPosition.Select(axis => new Variation { Tag = (uint)axis.Axis, Value = axis.Value }),
            ]);
    }

    static Feature Off(string tag) => new(Tag.Parse(tag), 0);

    static Blob ReadTable(SKTypeface typeface, uint tag)
    {
        int size = typeface.GetTableSize(tag);
        if (size <= 0)
            return Blob.Empty;
        nint memory = Marshal.AllocHGlobal(size);
        if (typeface.TryGetTableData(tag, 0, size, memory))
            return new Blob(memory, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        Marshal.FreeHGlobal(memory);
        return Blob.Empty;
    }

    public bool Has(int codePoint) => _font.TryGetNominalGlyph(codePoint, out uint glyph) && glyph != 0;

    public ShapedRun Shape(ReadOnlySpan<char> text)
    {
        if (_runOf.TryGetValue(text, out var run))
            return run;
        ShapeCount++;
        Scratch.ClearContents();
        Scratch.AddUtf16(text);
        Scratch.GuessSegmentProperties();
        Scratch.Direction = Direction.LeftToRight;
        Scratch.Language = Fonts.ShapingLanguage;
        _font.Shape(Scratch, _features);
        var glyphs = Scratch.GetGlyphInfoSpan();
        var places = Scratch.GetGlyphPositionSpan();
        run = new ShapedRun(glyphs.Length);
        for (int i = 0; i < glyphs.Length; i++)
        {
            run.Glyphs[i] = (ushort)glyphs[i].Codepoint;
            run.Letters[i] = (int)glyphs[i].Cluster;
            run.Advances[i] = places[i].XAdvance * _unit;
            run.Shifts[i] = new(places[i].XOffset * _unit, -places[i].YOffset * _unit);
        }
        if (_runs.Count >= CacheLimit)
            _runs.Clear();
        _runOf[text] = run;
        return run;
    }

    /// <summary>Drops what was shaped for another language.</summary>
    public void Forget() => _runs.Clear();

    public SKFont AtSize(float size)
    {
        if (_sizes.TryGetValue(size, out var font))
            return font;
        font = new SKFont(_typeface, size)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            LinearMetrics = true,
            SkewX = _slanted ? -0.2f : 0,
        };
        _sizes[size] = font;
        return font;
    }
}
