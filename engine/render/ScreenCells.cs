namespace Engine;

using SkiaSharp;

/// <summary>A part of the screen as a coarse grid of bits, to tell quickly whether a rectangle touches it.</summary>
sealed class ScreenCells
{
    const int Columns = 128,
        Rows = 64;

    /// <summary>Smoothed edges and snapping to pixels reach a little beyond a rectangle.</summary>
    const float Margin = 1.5f;

    readonly UInt128[] rows = new UInt128[Rows];
    float columnsPerUnit,
        rowsPerUnit;

    public void Clear(float width, float height)
    {
        Array.Clear(rows);
        columnsPerUnit = Columns / width;
        rowsPerUnit = Rows / height;
    }

    public void Add(SKRect box)
    {
        var columns = ColumnsOf(box);
        foreach (ref var row in RowsOf(box))
            row |= columns;
    }

    public bool Touches(SKRect box)
    {
        var columns = ColumnsOf(box);
        foreach (var row in RowsOf(box))
            if ((row & columns) != 0)
                return true;
        return false;
    }

    /// <summary>How much of the screen is taken, from 0 to 1.</summary>
    public float Share
    {
        get
        {
            var taken = 0;
            foreach (var row in rows)
                taken += (int)UInt128.PopCount(row);
            return taken / (float)(Columns * Rows);
        }
    }

    /// <summary>Hands out what is taken as few rectangles, in layout units, and is empty then.</summary>
    public IEnumerable<SKRect> TakeRectangles()
    {
        for (var top = 0; top < Rows; top++)
            while (rows[top] != 0)
            {
                int first = (int)UInt128.TrailingZeroCount(rows[top]),
                    end = first + (int)UInt128.TrailingZeroCount(~(rows[top] >> first)),
                    bottom = top;
                var run = ColumnsFrom(first, end - 1);
                for (; bottom < Rows && (rows[bottom] & run) == run; bottom++)
                    rows[bottom] &= ~run;
                yield return new(first / columnsPerUnit, top / rowsPerUnit, end / columnsPerUnit, bottom / rowsPerUnit);
            }
    }

    UInt128 ColumnsOf(SKRect box)
    {
        var (first, last) = Range(box.Left, box.Right, columnsPerUnit, Columns);
        return ColumnsFrom(first, last);
    }

    static UInt128 ColumnsFrom(int first, int last) => (UInt128.MaxValue >> (Columns - 1 - last)) & (UInt128.MaxValue << first);

    Span<UInt128> RowsOf(SKRect box)
    {
        if (box.Width <= 0 || box.Height <= 0)
            return [];
        var (first, last) = Range(box.Top, box.Bottom, rowsPerUnit, Rows);
        return rows.AsSpan(first, last - first + 1);
    }

    static (int First, int Last) Range(float from, float to, float cellsPerUnit, int cells) =>
        (
            Math.Clamp((int)((from - Margin) * cellsPerUnit), 0, cells - 1),
            Math.Clamp((int)((to + Margin) * cellsPerUnit), 0, cells - 1)
        );
}
