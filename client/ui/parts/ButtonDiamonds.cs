namespace KITRA;

using SkiaSharp;

/// <summary>The diamonds at a button's ends. They give way to words, icons and prices that need the place.</summary>
public sealed class ButtonDiamonds : Graphic
{
    /// <summary>Of a button as high as it was drawn; a lower one shrinks as a whole.</summary>
    const float FullHeight = 72,
        Edge = 4,
        FromEnd = 25.8f,
        Radius = 3.6f,
        Air = 12;

    /// <summary>Small buttons stand in rows, where some with diamonds and some without would look uneven.</summary>
    const float Narrowest = 216;

    static readonly (string Face, SKColor Colour)[] colours =
    [
        ("parts/button-primary", new(0xFF9A5526)),
        ("parts/button-secondary", new(0xFFF2B65A)),
        ("parts/button-disabled", new(0xFF6F5E98)),
    ];

    static readonly List<Graphic> gathered = [];

    (int Parts, string? Words, float Width) measured;
    int tree = -1,
        look;
    Text? label;
    bool hasRoom;
    Sprite? face;

    /// <summary>Whether the button is wide enough, and nothing in it reaches as far as the diamonds.</summary>
    public bool HasRoom
    {
        get
        {
            if (tree != Tree.Version)
            {
                tree = Tree.Version;
                look = LookOfParts();
            }
            var now = (look, label?.Value, Node.Width);
            if (measured == now)
                return hasRoom;
            measured = now;
            hasRoom = Node.Width >= Narrowest && LeavesRoom();
            return hasRoom;
        }
    }

    /// <summary>What the button shows now, in a list that the next button uses again.</summary>
    List<Graphic> Parts()
    {
        gathered.Clear();
        Node.GetAll(gathered, hidden: false);
        return gathered;
    }

    /// <summary>Most changes of the tree are none of this button: while this number stays, its parts need no measuring.</summary>
    int LookOfParts()
    {
        var all = new HashCode();
        label = null;
        foreach (var part in Parts())
        {
            if (part is Text words)
            {
                label ??= words;
                all.Add(words.Value);
            }
            all.Add(part);
            all.Add(part.IsClear);
            all.Add(part.Node.Rect);
            all.Add(part.Node.LocalPosition);
        }
        return all.ToHashCode();
    }

    bool LeavesRoom()
    {
        var reach = Node.Width / 2 - (FromEnd + Radius + Air) * Scale(Node.Height);
        return !Parts().Exists(part => part.Node != Node && ReachOf(part) > reach);
    }

    protected override Rect? DrawnArea => Node.Rect;

    protected override int Look
    {
        get
        {
            face = HasRoom ? Node.Get<Picture>()?.Shown : null;
            return HashCode.Combine(face, Color) | 1;
        }
    }

    protected override void Draw(Painter painter)
    {
        if (
            face == null
            || Array.Find(colours, look => face.Name.StartsWith(look.Face, StringComparison.Ordinal))
                is not { Face: not null } look
        )
            return;
        var canvas = painter.Canvas;
        var scale = Scale(painter.Size.Y);
        var sunk = face.Name.EndsWith("-pressed", StringComparison.Ordinal) ? 3 : 0;
        painter.Paint.Color = look.Colour.WithAlpha((byte)(255 * painter.Alpha * Alpha));
        foreach (var x in (ReadOnlySpan<float>)[FromEnd * scale, painter.Size.X - FromEnd * scale])
        {
            canvas.Save();
            canvas.Translate(x, painter.Size.Y / 2 + (sunk - Edge / 2) * scale);
            canvas.RotateDegrees(45);
            var half = Radius * scale / MathF.Sqrt(2);
            canvas.DrawRect(-half, -half, 2 * half, 2 * half, painter.Paint);
            canvas.Restore();
        }
    }

    static float Scale(float height) => Math.Min(1, height / FullHeight);

    /// <summary>How far it reaches from the button's middle at the diamonds' height. A layer as wide as the button is no content.</summary>
    float ReachOf(Graphic part)
    {
        if ((part is Text words ? words.LineArea : part.Node.Rect) is not { } area || part.IsClear)
            return 0;
        var middle = Node.Rect.Centre;
        var one = Node.ToLocal(part.Node.ToWorld(area.Corner)) - middle;
        var other = Node.ToLocal(part.Node.ToWorld(new(area.Right, area.Top))) - middle;
        var isLayer = part is not Text && MathF.Abs(one.X - other.X) >= Node.Width;
        return isLayer || one.Y * other.Y > 0 ? 0 : Math.Max(MathF.Abs(one.X), MathF.Abs(other.X));
    }
}
