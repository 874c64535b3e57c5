namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>Lays any text out in any rectangle; what is drawn comes from here too, so both break alike.</summary>
public sealed partial class TextGenerator
{
    enum CellKind : byte
    {
        Ink,
        Blank,
        Space,
        LineBreak,
    }

    /// <summary>What stands and moves as one: a letter with its marks, or a picture made of several code points.</summary>
    struct Cell
    {
        public int Letter,
            Code,
            Glyph,
            GlyphCount;
        public float Advance,
            X;
        public FontFace? Face;
        public ushort Style;
        public CellKind Kind;
    }

    struct Line
    {
        public int First,
            End,
            Start;
        public float Width,
            Size,
            X,
            Baseline;
    }

    readonly RichText text = new();
    readonly List<Cell> cells = [];
    readonly List<ushort> glyphs = [];
    readonly List<SKPoint> shifts = [];
    readonly List<Line> lines = [];
    List<Line>? trial;
    TextSettings settings = new();
    string source = "";
    int version = -1;
    int visibleLines;
    bool laid;
    float scale = 1;

    /// <summary>Lays out <paramref name="text"/>; the same again costs nothing, another rectangle no shaping.</summary>
    public void Lay(string text, in TextSettings settings)
    {
        Read(text, settings);
        if (laid && settings == this.settings)
            return;
        this.settings = settings;
        laid = true;
        scale = settings.BestFit ? FindScale() : 1;
        BreakLines(lines, Room, scale);
        if (settings.Wrap)
            Balance(Room, onlyStrays: !settings.Balance);
        Place();
        ForgetPieces();
    }

    void Read(string text, in TextSettings settings)
    {
        if (text == source && version == Fonts.Version && SameLetters(settings, this.settings))
            return;
        source = text;
        version = Fonts.Version;
        this.settings = settings;
        laid = false;
        this.text.Read(text, settings.Size, settings.Rich);
        Shape();
        ForgetMarks();
    }

    static bool SameLetters(in TextSettings a, in TextSettings b) =>
        a.Font == b.Font && a.Size == b.Size && a.Weight == b.Weight && a.Spacing == b.Spacing && a.Rich == b.Rich;

    public int LineCount => lines.Count;

    /// <summary>Index in the text, tags counted, at which a line begins.</summary>
    public int LineStart(int line) => lines[line].Start;

    /// <summary>Lines that were not cut off below.</summary>
    public int VisibleLineCount => visibleLines;

    /// <summary>The font size in use: the set one, or less after a best fit.</summary>
    public float FontSize => settings.Size * scale;

    /// <summary>Width of the longest line if only line breaks in the text end a line.</summary>
    public float PreferredWidth => PreferredSize(float.PositiveInfinity).X;

    /// <summary>Height of all lines in the set width and size.</summary>
    public float PreferredHeight => PreferredSize(Room).Y;

    /// <summary>Size of the whole text at its set size, broken at <paramref name="width"/>.</summary>
    public Vector2 PreferredSize(float width)
    {
        BreakLines(trial ??= [], width, 1);
        return new(WidthOf(trial), HeightOf(trial, trial.Count, 1));
    }

    /// <summary>The preferred size of a text that need not be laid out yet.</summary>
    internal Vector2 Measure(string text, in TextSettings settings, float width)
    {
        Read(text, settings);
        if (this.settings.LineSpacing != settings.LineSpacing)
        {
            this.settings = settings;
            laid = false;
        }
        return PreferredSize(width);
    }

    /// <summary>Place (y down from the top left) and alpha of the letter at an index of the text, tags counted; null for what draws nothing.</summary>
    public TextQuad? Quad(int index)
    {
        var cell = CellAt(index);
        if (cell < 0)
            return null;
        ref var found = ref CollectionsMarshal.AsSpan(cells)[cell];
        var line = LineOf(cell);
        if (found.Kind is CellKind.Space or CellKind.LineBreak || line >= visibleLines)
            return null;
        var style = text.Styles[found.Style];
        var move = moves?[cell] ?? default;
        float size = style.Size * scale,
            baseline = lines[line].Baseline + move.Y;
        return new TextQuad(
            found.X + move.X,
            baseline,
            baseline - size * TextSettings.EyeLine,
            found.Advance * scale,
            size,
            (style.Color?.A ?? 1) * (alphas?[cell] ?? 1)
        );
    }

    /// <summary>The cell that draws the letter at an index of the text; -1 inside tags and outside the text.</summary>
    int CellAt(int index)
    {
        var letter = text.Sources.BinarySearch(index);
        if (letter < 0)
            return -1;
        int low = 0,
            high = cells.Count - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (cells[middle].Letter <= letter)
                low = middle;
            else
                high = middle - 1;
        }
        return cells.Count == 0 ? -1 : low;
    }

    int LineOf(int cell)
    {
        var line = 0;
        while (line < lines.Count - 1 && cell >= lines[line].End)
            line++;
        return line;
    }
}
