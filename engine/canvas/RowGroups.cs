/*
 * Arranges a node's placed children in a column or a row, when Layout runs the node's group
 * between the width and height steps of its fitter. Arrange goes over the children twice: first it
 * settles and measures each, then, with the free room known, it sets them down one after another.
 * Children that span the cross axis are stretched by anchors through Fill; the others keep their
 * size and are aligned through Place.
 */
namespace Engine;

using System.Numerics;

/// <summary>Puts children below one another; those without a width of their own take the whole.</summary>
public sealed class VerticalGroup : LayoutGroup
{
    [Field]
    internal float spacing;
    public float Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    internal override float ContentWidth
    {
        get
        {
            // Heights and spacing don't matter here; without placed children only the padding is
            // left.
            float widest = 0;
            foreach (var child in Node.children)
                if (IsPlaced(child))
                    widest = Math.Max(widest, SizeFitter.NaturalWidth(child));
            return widest + padding.Left + padding.Right;
        }
    }

    internal override void Arrange()
    {
        var inner = Node.Size.X - padding.Left - padding.Right;
        var content = padding.Top + padding.Bottom;
        var count = 0;
        foreach (var child in Node.children)
        {
            if (!IsPlaced(child))
                continue;
            // The width first: a text's height hangs on it.
            if (Spans(child))
                Fill(child, child.AnchoredPosition.Y);
            Layout.SettleInner(child);
            // The gap comes before each child but the first: heights 20, 30 and 20 with spacing 5
            // add 80.
            content += child.Size.Y + (count++ > 0 ? spacing : 0);
        }
        // Layout runs the fitter's FitHeight after Arrange, so the height must be stored by then.
        ContentHeight = content;
        var y = padding.Top + Down(FreeHeight(content));
        foreach (var child in Node.children)
        {
            if (!IsPlaced(child))
                continue;
            var size = child.Size;
            if (Spans(child))
                Fill(child, -y - (1 - child.Pivot.Y) * size.Y);
            else
                Place(child, padding.Left + Across(inner - size.X), y, size);
            y += size.Y + spacing;
        }
    }

    /// <summary>
    /// Fill sets differing X anchors, so a child that spanned in the first loop still does in the
    /// second and in later passes.
    /// </summary>
    static bool Spans(Node child) =>
        child.AnchorMin.X != child.AnchorMax.X || child.SizeDelta.X == 0 && child.ActiveFitter is not { width: true };

    void Fill(Node child, float y)
    {
        // Stretched anchors make the size relative to the parent: padding 10 and 30 with pivot .5
        // gives a width delta of -40 and x = 10 - 20 = -10.
        var edges = padding.Left + padding.Right;
        child.PlaceInGroup(new(0, 1), Vector2.One, new(padding.Left - child.Pivot.X * edges, y), new(-edges, child.Size.Y));
    }
}

/// <summary>Puts children side by side; those without a height of their own take the whole.</summary>
public sealed class HorizontalGroup : LayoutGroup
{
    [Field]
    internal float spacing;

    public HorizontalGroup() => align = TextAlign.Left | TextAlign.Middle;

    public float Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    internal override float ContentWidth => RowWidth(spacing);

    internal override void Arrange()
    {
        float content = padding.Left + padding.Right,
            highest = 0;
        var count = 0;
        foreach (var child in Node.children)
        {
            if (!IsPlaced(child))
                continue;
            Layout.SettleInner(child);
            content += child.Size.X + (count++ > 0 ? spacing : 0);
            // A spanning child takes its height from the row, so it must not help to decide it.
            if (!Spans(child))
                highest = Math.Max(highest, child.Size.Y);
        }
        ContentHeight = highest + padding.Top + padding.Bottom;
        // Height 100, padding 10 and 10, highest 30: 50 is free, so room is 80. If a fitter sets
        // the height, room is just the highest child.
        var room = FreeHeight(ContentHeight) + highest;
        var x = padding.Left + Across(Node.Size.X - content);
        foreach (var child in Node.children)
        {
            if (!IsPlaced(child))
                continue;
            var size = child.Size;
            if (Spans(child))
                Fill(child, x, size.X);
            else
                Place(child, x, padding.Top + Down(room - size.Y), size);
            x += size.X + spacing;
        }
    }

    static bool Spans(Node child) =>
        child.AnchorMin.Y != child.AnchorMax.Y || child.SizeDelta.Y == 0 && child.ActiveFitter is not { height: true };

    /// <summary>
    /// Only the height is stretched; the measured width is passed in and kept.
    /// </summary>
    void Fill(Node child, float x, float width)
    {
        var edges = padding.Top + padding.Bottom;
        child.PlaceInGroup(
            Vector2.Zero,
            new(0, 1),
            new(x + child.Pivot.X * width, padding.Bottom - child.Pivot.Y * edges),
            new(width, -edges)
        );
    }
}
