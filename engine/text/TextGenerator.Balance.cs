namespace Engine;

using System.Runtime.InteropServices;

public sealed partial class TextGenerator
{
    // A longer text is read like a page: its lines are best filled.
    const int MostBalanced = 5;

    // What a line end inside a word is worth against lines of unequal length.
    const float Roughness = .35f;

    // A last line of fewer letters than this looks lost in a box that is at least three times as wide.
    const float ShortestLastLine = 3.5f;

    readonly List<int> chances = [];

    /// <summary>Makes the lines of each short paragraph about equally long, as many as before, and lets them end where a reader pauses.</summary>
    /// <param name="onlyStrays">Leaves all paragraphs alone but those whose last line is a torn-off end of a word, as happens without spaces.</param>
    void Balance(float width, bool onlyStrays)
    {
        var cells = CollectionsMarshal.AsSpan(this.cells);
        var lines = CollectionsMarshal.AsSpan(this.lines);
        var room = (width + Tolerance) / scale + settings.Spacing;
        for (int top = 0, next; top < lines.Length; top = next)
        {
            next = top + 1;
            while (next < lines.Length && cells[lines[next].First - 1].Kind != CellKind.LineBreak)
                next++;
            if (next - top is > 1 and <= MostBalanced && (!onlyStrays || IsStray(lines[next - 1], cells, room)))
                Balance(lines[top..next], cells, room);
        }
    }

    static bool IsStray(in Line last, Span<Cell> cells, float room) =>
        last.Width < Math.Min(last.Size * ShortestLastLine, room / 3)
        && last.First < cells.Length
        && Breaks.IsWide(cells[last.First].Code);

    void Balance(Span<Line> lines, Span<Cell> cells, float room)
    {
        int first = lines[0].First,
            end = lines[^1].End,
            ink = end;
        while (ink > first && IsGap(cells[ink - 1]))
            ink--;
        // Where tied words had to part, they may do so elsewhere too.
        var areTiesOpen = false;
        foreach (ref var line in lines[1..])
            areTiesOpen |= cells[line.First - 1].Code == Breaks.Tie;
        chances.Clear();
        chances.Add(first);
        for (var i = first + 1; i < ink; i++)
            if (Breaks.Between(cells[i - 1].Code, cells[i].Code) || (areTiesOpen && cells[i - 1].Code == Breaks.Tie))
                chances.Add(i);
        chances.Add(end);

        float share = 0;
        foreach (ref var line in lines)
            share += line.Width / lines.Length;
        // cost[n, to]: the best n lines that end at that chance; from[n, to]: where the last of them begins.
        var stops = chances.Count;
        var cost = new float[lines.Length + 1, stops];
        var from = new int[lines.Length + 1, stops];
        for (var n = 0; n <= lines.Length; n++)
        for (var to = n == 0 ? 1 : 0; to < stops; to++)
            cost[n, to] = float.PositiveInfinity;
        for (var n = 1; n <= lines.Length; n++)
        for (var to = n; to < stops; to++)
        {
            var last = chances[to];
            while (last > first && IsGap(cells[last - 1]))
                last--;
            // A text may begin with blanks, but a line of nothing else is none.
            if (last == first)
                continue;
            var before = last - 1 > first ? cells[last - 2].Code : 0;
            float rough = to < stops - 1
                    ? Breaks.Roughness(cells[last - 1].Code, cells[chances[to]].Code, before) * Roughness
                    : 0,
                length = 0;
            for (int start = to - 1, cell = last; start >= 0; start--)
            {
                while (cell > chances[start])
                    length += cells[--cell].Advance;
                if (length > room)
                    break;
                float off = length / share - 1,
                    sum = cost[n - 1, start] + off * off + rough;
                if (sum < cost[n, to])
                {
                    cost[n, to] = sum;
                    from[n, to] = start;
                }
            }
        }
        // A word too long for a line has to be torn as it was.
        if (float.IsPositiveInfinity(cost[lines.Length, stops - 1]))
            return;
        for (int n = lines.Length, to = stops - 1; n > 0; to = from[n--, to])
        {
            var start = chances[from[n, to]];
            lines[n - 1] = Measure(cells, start, chances[to], n == 1 ? lines[0].Start : text.Sources[cells[start].Letter]);
        }
    }
}
