namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

public sealed partial class TextGenerator
{
    // Widths that went through anchors and paddings come back a hair smaller.
    const float Tolerance = 0.05f;
    const float SmallestFit = 8;

    (Vector2 From, Vector2 To) area,
        lineArea;

    float Room => settings.Wrap ? settings.Width : float.PositiveInfinity;

    /// <summary>Fills <paramref name="lines"/>; false if a Latin word had to be torn.</summary>
    bool BreakLines(List<Line> lines, float width, float scale)
    {
        lines.Clear();
        var cells = CollectionsMarshal.AsSpan(this.cells);
        float room = (width + Tolerance) / scale + settings.Spacing,
            pen = 0;
        int first = 0,
            start = 0,
            chance = -1,
            tied = -1;
        var whole = true;
        for (var i = 0; i < cells.Length; i++)
        {
            ref var cell = ref cells[i];
            if (cell.Kind == CellKind.LineBreak)
            {
                AddLine(lines, cells, first, i + 1, start);
                first = i + 1;
                start = text.Sources[cell.Letter] + 1;
                chance = -1;
                pen = 0;
                continue;
            }
            if (i > first && Breaks.Between(cells[i - 1].Code, cell.Code))
                chance = i;
            else if (i > first && cells[i - 1].Code == Breaks.Tie)
                tied = i;
            while (i > first && !IsGap(cell) && pen + cell.Advance > room)
            {
                // Tied words that are too long for a line part before a word is torn.
                var at = chance > first ? chance : tied;
                if (at <= first)
                {
                    at = i;
                    whole &= cell.Code >= 0x1100 || !char.IsLetter((char)cell.Code);
                }
                AddLine(lines, cells, first, at, start);
                first = at;
                start = text.Sources[cells[at].Letter];
                chance = -1;
                pen = 0;
                for (var k = at; k < i; k++)
                    pen += cells[k].Advance;
            }
            pen += cell.Advance;
        }
        AddLine(lines, cells, first, cells.Length, start);
        return whole;
    }

    /// <summary>What a line may end with and nobody sees.</summary>
    static bool IsGap(in Cell cell) =>
        cell.Kind is CellKind.Space or CellKind.LineBreak || cell.Code is Breaks.Tie or Breaks.WideSpace;

    void AddLine(List<Line> lines, Span<Cell> cells, int first, int end, int start) =>
        lines.Add(Measure(cells, first, end, start));

    Line Measure(Span<Cell> cells, int first, int end, int start)
    {
        var line = new Line
        {
            First = first,
            End = end,
            Start = start,
        };
        float pen = 0;
        for (var i = first; i < end; i++)
        {
            line.Size = Math.Max(line.Size, text.Styles[cells[i].Style].Size);
            pen += cells[i].Advance;
            // Blanks at the end hang outside and do not count for the alignment.
            if (!IsGap(cells[i]))
                line.Width = pen - settings.Spacing;
        }
        if (first == end)
            line.Size = cells.Length > 0 ? text.Styles[cells[^1].Style].Size : settings.Size;
        return line;
    }

    float Pitch(in Line line) => line.Size * settings.LineSpacing * TextSettings.NaturalLine;

    static float WidthOf(List<Line> lines)
    {
        float width = 0;
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
            width = Math.Max(width, line.Width);
        return width;
    }

    float HeightOf(List<Line> lines, int count, float scale)
    {
        float height = 0;
        for (var i = 0; i < count; i++)
            height += Pitch(lines[i]);
        return height * scale;
    }

    /// <summary>Lines that the height has room for, not counting the free space above the first and below the last.</summary>
    int CountFitting(List<Line> lines, float scale)
    {
        float top = 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var pitch = Pitch(lines[i]);
            if ((top + Math.Min(pitch, lines[i].Size)) * scale > settings.Height + Tolerance)
                return i;
            top += pitch;
        }
        return lines.Count;
    }

    float FindScale()
    {
        if (Fits(1))
            return 1;
        int low = (int)Math.Min(SmallestFit, settings.Size),
            high = (int)MathF.Ceiling(settings.Size);
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (Fits(middle / settings.Size))
                low = middle;
            else
                high = middle;
        }
        return low / settings.Size;
    }

    bool Fits(float scale) =>
        BreakLines(lines, Room, scale)
        && WidthOf(lines) * scale <= settings.Width + Tolerance
        && CountFitting(lines, scale) == lines.Count;

    void Place()
    {
        visibleLines = !settings.Cut ? lines.Count : Math.Max(settings.Height > 0 ? 1 : 0, CountFitting(lines, scale));
        var align = settings.Align;
        var free = settings.Height - HeightOf(lines, visibleLines, scale);
        var top =
            (align & TextAlign.Top) != 0 ? 0
            : (align & TextAlign.Bottom) != 0 ? free
            : free / 2;
        var cells = CollectionsMarshal.AsSpan(this.cells);
        Vector2 from = new(float.MaxValue),
            to = new(float.MinValue),
            lineFrom = from,
            lineTo = to;
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            float pitch = Pitch(line) * scale,
                side = settings.Width - line.Width * scale;
            line.X =
                (align & TextAlign.Left) != 0 ? 0
                : (align & TextAlign.Right) != 0 ? side
                : side / 2;
            line.Baseline = top + pitch / 2 + line.Size * scale * TextSettings.EyeLine;
            top += pitch;
            var pen = line.X;
            for (var i = line.First; i < line.End; i++)
            {
                cells[i].X = pen;
                pen += cells[i].Advance * scale;
            }
            float size = line.Size * scale,
                right = line.X + line.Width * scale;
            lineFrom = Vector2.Min(lineFrom, new(line.X, line.Baseline - size * .9f));
            lineTo = Vector2.Max(lineTo, new(right, line.Baseline + size * .2f));
            // Accents, slanted letters and tails reach out of their own room.
            from = Vector2.Min(from, new(line.X - size / 2, line.Baseline - size * 1.3f));
            to = Vector2.Max(to, new(right + size / 2, line.Baseline + size / 2));
        }
        area = (from, to);
        lineArea = (lineFrom, lineTo);
    }
}
