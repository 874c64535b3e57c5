namespace Engine;

using System.Numerics;

/// <summary>Puts children side by side in their own sizes and begins a new line where the width ends.</summary>
public sealed class WrapGroup : LayoutGroup
{
    [Field]
    internal Vector2 spacing;
    public Vector2 Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    internal override float ContentWidth => RowWidth(spacing.X);

    internal override void Arrange()
    {
        foreach (var child in Node.children)
            if (IsPlaced(child))
                Layout.SettleInner(child);
        ContentHeight = Flow(0, false) + padding.Bottom;
        Flow(Down(FreeHeight(ContentHeight)), true);
    }

    /// <summary>Goes through the lines and gives where the last one ends.</summary>
    float Flow(float down, bool place)
    {
        var children = Node.children;
        var inner = Node.Size.X - padding.Left - padding.Right;
        var y = padding.Top + down;
        for (var first = 0; first < children.Count; )
        {
            float width = 0,
                height = 0;
            var end = first;
            var count = 0;
            for (; end < children.Count; end++)
            {
                if (!IsPlaced(children[end]))
                    continue;
                var size = children[end].Size;
                var longer = width + size.X + (count > 0 ? spacing.X : 0);
                if (count > 0 && longer > inner + .01f)
                    break;
                width = longer;
                height = Math.Max(height, size.Y);
                count++;
            }
            if (count == 0)
                break;
            if (first > 0)
                y += spacing.Y;
            if (place)
                PlaceLine(first, end, padding.Left + Across(inner - width), y, height);
            y += height;
            first = end;
        }
        return y;
    }

    void PlaceLine(int first, int end, float x, float y, float height)
    {
        for (var i = first; i < end; i++)
        {
            var child = Node.children[i];
            if (!IsPlaced(child))
                continue;
            var size = child.Size;
            Place(child, x, y + Down(height - size.Y), size);
            x += size.X + spacing.X;
        }
    }
}
