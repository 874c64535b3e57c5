namespace Engine;

using System.Numerics;

/// <summary>Puts children of one size into columns, row by row.</summary>
public sealed class GridGroup : LayoutGroup
{
    [Field]
    internal Vector2 cellSize = new(100),
        spacing;

    [Field]
    internal int columns;

    /// <summary>Width 0: the columns share the width that there is.</summary>
    public Vector2 CellSize
    {
        get => cellSize;
        set => Set(ref cellSize, value);
    }
    public Vector2 Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    /// <summary>0: as many as the width has room for.</summary>
    public int Columns
    {
        get => columns;
        set => Set(ref columns, value);
    }

    internal override float ContentWidth =>
        Length(columns > 0 ? columns : Count(), cellSize.X, spacing.X) + padding.Left + padding.Right;

    internal override void Arrange()
    {
        var count = Count();
        var inner = Node.Size.X - padding.Left - padding.Right;
        // A hair of tolerance, so that a width made for n cells holds n.
        var perRow = columns > 0 ? columns : Math.Max(1, (int)((inner + spacing.X + .01f) / (cellSize.X + spacing.X)));
        ContentHeight = Length((count + perRow - 1) / perRow, cellSize.Y, spacing.Y) + padding.Top + padding.Bottom;
        var size = cellSize;
        if (size.X == 0 && columns > 0)
            size.X = (inner + spacing.X) / columns - spacing.X;
        var left = padding.Left + Across(inner - Length(Math.Min(count, perRow), size.X, spacing.X));
        var top = padding.Top + Down(FreeHeight(ContentHeight));
        var i = 0;
        foreach (var child in Node.children)
        {
            if (!IsPlaced(child))
                continue;
            Place(child, left + i % perRow * (size.X + spacing.X), top + i / perRow * (size.Y + spacing.Y), size);
            i++;
        }
    }

    int Count()
    {
        var count = 0;
        foreach (var child in Node.children)
            if (IsPlaced(child))
                count++;
        return count;
    }

    static float Length(int cells, float size, float gap) => cells > 0 ? cells * (size + gap) - gap : 0;
}
