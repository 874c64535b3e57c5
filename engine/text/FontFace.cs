namespace Engine;

using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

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
    static readonly Feature[] latin = [Off("liga"), Off("clig"), Off("calt"), Off("dlig")];

    // Kerning of kana is meant for proportional widths; with full ones it tears the grid.
    static readonly Feature[] wide = [.. latin, Off("kern")];
    static readonly Buffer scratch = new();
    const int CacheLimit = 4000;

    readonly SKTypeface typeface;
    readonly Font font;
    readonly float unit;
    readonly Feature[] features;
    readonly bool slanted;
    readonly Dictionary<string, ShapedRun> runs = [];
    readonly Dictionary<string, ShapedRun>.AlternateLookup<ReadOnlySpan<char>> runOf;
    readonly Dictionary<float, SKFont> sizes = [];

    /// <summary>Draws colour pictures, which no outline or gradient may touch.</summary>
    public bool IsEmoji { get; }

    /// <summary>How often text was shaped and not found in the cache.</summary>
    public static int ShapeCount { get; private set; }

    public FontFace(SKTypeface typeface, bool wide, bool emoji, bool italic)
    {
        this.typeface = typeface;
        features = wide ? FontFace.wide : latin;
        slanted = italic && !emoji && typeface.FontSlant == SKFontStyleSlant.Upright;
        IsEmoji = emoji;
        runOf = runs.GetAlternateLookup<ReadOnlySpan<char>>();
        var unitsPerEm = Math.Max(1, typeface.UnitsPerEm);
        unit = 1f / unitsPerEm;
        var face = new Face((_, tag) => ReadTable(typeface, tag)) { UnitsPerEm = unitsPerEm };
        font = new Font(face);
        font.SetScale(unitsPerEm, unitsPerEm);
        font.SetFunctionsOpenType();
        if (typeface.VariationDesignPositionCount > 0)
            font.SetVariations([
                .. typeface.VariationDesignPosition.Select(axis => new Variation { Tag = (uint)axis.Axis, Value = axis.Value }),
            ]);
    }

    static Feature Off(string tag) => new(Tag.Parse(tag), 0);

    static Blob ReadTable(SKTypeface typeface, uint tag)
    {
        var size = typeface.GetTableSize(tag);
        if (size <= 0)
            return Blob.Empty;
        var memory = Marshal.AllocHGlobal(size);
        if (typeface.TryGetTableData(tag, 0, size, memory))
            return new Blob(memory, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        Marshal.FreeHGlobal(memory);
        return Blob.Empty;
    }

    public bool Has(int codePoint) => font.TryGetNominalGlyph(codePoint, out var glyph) && glyph != 0;

    public ShapedRun Shape(ReadOnlySpan<char> text)
    {
        if (runOf.TryGetValue(text, out var run))
            return run;
        ShapeCount++;
        scratch.ClearContents();
        scratch.AddUtf16(text);
        scratch.GuessSegmentProperties();
        scratch.Direction = Direction.LeftToRight;
        scratch.Language = Fonts.ShapingLanguage;
        font.Shape(scratch, features);
        var glyphs = scratch.GetGlyphInfoSpan();
        var places = scratch.GetGlyphPositionSpan();
        run = new ShapedRun(glyphs.Length);
        for (var i = 0; i < glyphs.Length; i++)
        {
            run.Glyphs[i] = (ushort)glyphs[i].Codepoint;
            run.Letters[i] = (int)glyphs[i].Cluster;
            run.Advances[i] = places[i].XAdvance * unit;
            run.Shifts[i] = new(places[i].XOffset * unit, -places[i].YOffset * unit);
        }
        if (runs.Count >= CacheLimit)
            runs.Clear();
        runOf[text] = run;
        return run;
    }

    /// <summary>Drops what was shaped for another language.</summary>
    public void Forget() => runs.Clear();

    public SKFont AtSize(float size)
    {
        if (sizes.TryGetValue(size, out var font))
            return font;
        font = new SKFont(typeface, size)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            LinearMetrics = true,
            SkewX = slanted ? -0.2f : 0,
        };
        sizes[size] = font;
        return font;
    }
}
