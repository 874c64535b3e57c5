namespace Engine;

using System.Numerics;
using System.Runtime.CompilerServices;

/// <summary>Shows text in its node's rectangle.</summary>
public class Text : Graphic, ILayoutSize
{
    [Field]
    internal string text = "";

    [Field]
    internal string font = "";

    [Field]
    internal float fontSize = 22,
        line,
        lineSpacing = 1,
        spacing,
        outlineWidth = 2;

    [Field]
    internal int weight = 500;

    [Field]
    internal TextAlign align;

    [Field]
    internal bool wrap,
        balance,
        cut,
        bestFit,
        rich = true;

    [Field]
    internal Color outline = Color.Clear,
        rightColor = Color.Clear;

    /// <summary>The key its template names, and what that read when it was looked up.</summary>
    [Field]
    internal KeyedText? key;

    TextGenerator? generator;
    TextFont ownFont = Fonts.Latin;

    /// <summary>The text as set, tags included.</summary>
    public virtual string Value
    {
        get => text;
        set => Set(ref text, value ?? "");
    }

    public TextFont Font
    {
        get =>
            ownFont.Name == font ? ownFont
            : font == "" ? Fonts.Latin
            : ownFont = Fonts.Find(font, Node?.Source);
        set
        {
            ownFont = value;
            Set(ref font, value.Name);
        }
    }

    public float FontSize
    {
        get => fontSize;
        set => Set(ref fontSize, value);
    }

    /// <summary>From 400 (plain) to 900.</summary>
    public int Weight
    {
        get => weight;
        set => Set(ref weight, value);
    }

    /// <summary>Extra room after each letter.</summary>
    public float Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    /// <summary>Distance from line to line in layout units; 0 leaves it to <see cref="LineSpacing"/>.</summary>
    public float Line
    {
        get => line;
        set => Set(ref line, value);
    }

    /// <summary>Distance from line to line, 1 being the font's own.</summary>
    public float LineSpacing
    {
        get => line > 0 ? line / (fontSize * TextSettings.NaturalLine) : lineSpacing;
        set
        {
            line = 0;
            lineSpacing = value;
            Resized();
        }
    }
    public TextAlign Align
    {
        get => align;
        set => align = value;
    }

    /// <summary>Breaks lines at the rectangle's width; else they run over sideways.</summary>
    public bool Wrap
    {
        get => wrap;
        set => Set(ref wrap, value);
    }

    /// <summary>Gives the lines of short paragraphs about the same length: for a few centred lines.</summary>
    public bool Balance
    {
        get => balance;
        set => balance = value;
    }

    /// <summary>Leaves out lines that the rectangle's height has no room for; else they run over below.</summary>
    public bool Cut
    {
        get => cut;
        set => cut = value;
    }

    /// <summary>Shrinks the text until it fits, never enlarges it.</summary>
    public bool BestFit
    {
        get => bestFit;
        set => bestFit = value;
    }

    /// <summary>Whether tags have an effect.</summary>
    public bool Rich
    {
        get => rich;
        set => Set(ref rich, value);
    }
    public Color OutlineColor
    {
        get => outline;
        set => outline = value;
    }
    public float OutlineWidth
    {
        get => outlineWidth;
        set => outlineWidth = value;
    }

    /// <summary>Unless clear, the colour runs to this one at the right end.</summary>
    public Color RightColor
    {
        get => rightColor;
        set => rightColor = value;
    }

    /// <summary>What lays out text like this one in a rectangle of that size, for a <see cref="TextGenerator"/>.</summary>
    public TextSettings Settings(Vector2 size) =>
        new()
        {
            Font = Font,
            Size = Math.Max(1, fontSize),
            Weight = weight,
            Spacing = spacing,
            LineSpacing = LineSpacing,
            Align = align,
            Wrap = wrap,
            Balance = balance,
            Cut = cut,
            BestFit = bestFit,
            Rich = rich,
            Width = size.X,
            Height = size.Y,
        };

    /// <summary>Width without any wrapping.</summary>
    public float PreferredWidth => PreferredSize(float.PositiveInfinity).X;

    /// <summary>Height of all lines in the present width.</summary>
    public float PreferredHeight => PreferredSize(Node.Size.X).Y;

    public Vector2 PreferredSize(float width) =>
        (generator ??= new()).Measure(Value, Settings(default), wrap ? width : float.PositiveInfinity);

    /// <summary>The text as it stands in the rectangle now; its lengths count y down from the top left.</summary>
    public TextGenerator Laid
    {
        get
        {
            (generator ??= new()).Lay(Value, Settings(Node.Size));
            return generator;
        }
    }

    /// <summary>Place and alpha of the letter at an index of the text, in the node's space, where children lie; null for what draws nothing.</summary>
    public TextQuad? Quad(int index)
    {
        if (Laid.Quad(index) is not { } quad)
            return null;
        var rect = Node.Rect;
        return quad with
        {
            Left = rect.X + quad.Left,
            Baseline = rect.Top - quad.Baseline,
            Middle = rect.Top - quad.Middle,
            Alpha = quad.Alpha * Color.A,
        };
    }

    /// <summary>Moves the letters from one index up to another, y up; lasts until the text changes.</summary>
    public void SetOffset(int start, int end, Vector2 offset) => Laid.SetOffset(start, end, offset with { Y = -offset.Y });

    /// <summary>Opacity of the letters from one index up to another; lasts until the text changes.</summary>
    public void SetAlpha(int start, int end, float alpha) => Laid.SetAlpha(start, end, alpha);

    /// <summary>What the letters cover at most, in the node's space; null without any.</summary>
    public Rect? LetterArea => InNode(Laid.DrawnArea);

    /// <summary>What a reader takes for the text's edges, in the node's space; null without letters.</summary>
    public Rect? LineArea => InNode(Laid.LineArea);

    Rect? InNode((Vector2 From, Vector2 To)? area)
    {
        if (area is not (var from, var to))
            return null;
        var rect = Node.Rect;
        var rim = outline.A > 0 ? outlineWidth : 0;
        return new(rect.X + from.X - rim, rect.Top - to.Y - rim, to.X - from.X + rim * 2, to.Y - from.Y + rim * 2);
    }

    protected internal override Rect? DrawnArea => LetterArea ?? (Value.Length == 0 ? default(Rect) : null);

    protected internal override int Look
    {
        get
        {
            // The text counts by identity: hashing its letters each frame would cost more than a needless new picture.
            var letters = HashCode.Combine(
                RuntimeHelpers.GetHashCode(text),
                font,
                fontSize,
                weight,
                line,
                lineSpacing,
                spacing,
                Fonts.Version
            );
            var place = HashCode.Combine(align, wrap, balance, cut, bestFit, rich, generator?.MarkCount);
            return HashCode.Combine(letters, place, Color, Tint, outline, outlineWidth, rightColor) | 1;
        }
    }

    protected internal override void Draw(Painter painter)
    {
        (generator ??= new()).Lay(Value, Settings(painter.Size));
        generator.Draw(
            painter.Canvas,
            new TextLook(Color * Tint)
            {
                Alpha = painter.Alpha,
                Outline = outline,
                OutlineWidth = outlineWidth,
                RightColor = rightColor,
            }
        );
    }

    protected internal override void OnDestroy() => generator?.Dispose();

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Resized();
    }

    void Resized()
    {
        Node?.MarkLayout();
        Node?.Parent?.MarkLayout();
    }
}
