namespace Engine;

using System.Runtime.InteropServices;

public sealed partial class TextGenerator
{
    // A longer text is read like a page: its lines are best filled.
    const int MostBalanced = 5;

    // What a line end inside a word is worth against lines of unequal length.
    const float Roughness = .35f;

    // How much more an early line end disturbs where lines are filled.
    const float Emptiness = 3;

    // What a line end costs that parts a sentence from its first words, and how many letters those have at most.
    const float LostStart = .12f,
        LongestStart = 5.5f;

    // A last line of fewer letters than this looks lost in a box that is at least three times as wide.
    const float ShortestLastLine = 3.5f;

    // In a column of fewer letters every place is needed.
    const float NarrowColumn = 12;

    readonly List<int> chances = [];

    /// <summary>Lets lines end where a reader pauses, in as many lines as before, or one more where the height has room and a word would be torn.</summary>
    /// <param name="areFilled">Only a paragraph whose last line is a torn-off end of a word gets lines of about equal length; the others do not end a line long before its room does.</param>
    void Balance(float width, bool areFilled)
    {
        var cells = CollectionsMarshal.AsSpan(this.cells);
        float room = (width + Tolerance) / scale + settings.Spacing;
        for (int top = 0, next; top < lines.Count; top = next)
        {
            next = top + 1;
            while (next < lines.Count && cells[lines[next].First - 1].Kind != CellKind.LineBreak)
                next++;
            if (next - top is < 2 or > MostBalanced)
                continue;
            var paragraph = CollectionsMarshal.AsSpan(lines)[top..next];
            bool isFilled = areFilled && !IsStray(paragraph[^1], cells, room);
            if (isFilled && (room < settings.Size * NarrowColumn || !IsEastAsian(paragraph, cells)))
                continue;
            if (Balance(paragraph, cells, room, isFilled) || !HasRoomForLine())
                continue;
            var more = new Line[paragraph.Length + 1];
            paragraph.CopyTo(more);
            more[^1] = paragraph[^1] with { Width = 0 };
            if (Balance(more, cells, room, false))
            {
                lines.RemoveRange(top, next - top);
                lines.InsertRange(top, more);
                next++;
            }
        }
    }

    bool HasRoomForLine() => (HeightOf(lines, lines.Count, 1) + lines[^1].Size) * scale <= settings.Height + Tolerance;

    /// <summary>Latin texts are read best when filled to the last word.</summary>
    static bool IsEastAsian(Span<Line> lines, Span<Cell> cells)
    {
        const int firstHangul = 0x1100;
        foreach (ref var line in lines[1..])
            if (line.First < cells.Length && cells[line.First].Code >= firstHangul)
                return true;
        return false;
    }

    static bool IsStray(in Line last, Span<Cell> cells, float room) =>
        last.Width < Math.Min(last.Size * ShortestLastLine, room / 3)
        && last.First < cells.Length
        && Breaks.IsWide(cells[last.First].Code);

    /// <returns>Whether all words stayed whole.</returns>
    bool Balance(Span<Line> lines, Span<Cell> cells, float room, bool isFilled)
    {
        int first = lines[0].First,
            end = lines[^1].End,
            ink = end;
        while (ink > first && IsGap(cells[ink - 1]))
            ink--;
        // Where tied words had to part, they may do so elsewhere too.
        bool areTiesOpen = false;
        foreach (ref var line in lines[1..])
            areTiesOpen |= cells[line.First - 1].Code == Breaks.Tie;
        chances.Clear();
        chances.Add(first);
        for (int i = first + 1; i < ink; i++)
            if (Breaks.Between(cells[i - 1].Code, cells[i].Code) || (areTiesOpen && cells[i - 1].Code == Breaks.Tie))
                chances.Add(i);
        chances.Add(end);

        float share = 0;
        foreach (ref var line in lines)
            share += line.Width / lines.Length;
        // cost[n, to]: the best n lines that end at that chance; from[n, to]: where the last of them begins.
        int stops = chances.Count;
        var cost = new float[lines.Length + 1, stops];
        var from = new int[lines.Length + 1, stops];
        for (int n = 0; n <= lines.Length; n++)
        for (int to = n == 0 ? 1 : 0; to < stops; to++)
            cost[n, to] = float.PositiveInfinity;
        for (int n = 1; n <= lines.Length; n++)
        for (int to = n; to < stops; to++)
        {
            int last = chances[to];
            while (last > first && IsGap(cells[last - 1]))
                last--;
            // A text may begin with blanks, but a line of nothing else is none.
            if (last == first)
                continue;
            float rough = 0,
                length = 0;
            if (to < stops - 1)
                rough = RoughnessAt(chances[to]) * Roughness;
            if (to < stops - 1 && !isFilled && LosesStart(cells[first..last]))
                rough += LostStart;
            for (int start = to - 1, cell = last; start >= 0; start--)
            {
                while (cell > chances[start])
                    length += cells[--cell].Advance;
                if (length > room)
                    break;
                float sum = cost[n - 1, start] + rough + Unevenness(length, to == stops - 1);
                if (sum < cost[n, to])
                {
                    cost[n, to] = sum;
                    from[n, to] = start;
                }
            }
        }
        float Unevenness(float length, bool isLast)
        {
            if (isFilled && isLast)
                return length < settings.Size * ShortestLastLine ? 1 : 0;
            float off = isFilled ? 1 - length / room : length / share - 1;
            return isFilled ? off * off * Emptiness : off * off;
        }

        // Whether the line ends with no more than the first words of a sentence.
        bool LosesStart(Span<Cell> before)
        {
            int i = before.Length;
            while (i > 1 && Breaks.ClosesQuote(before[i - 1].Code))
                i--;
            if (Breaks.EndsSentence(before[i - 1].Code))
                return false;
            for (float start = 0; i > 0 && start < settings.Size * LongestStart; start += before[i].Advance)
                if (Breaks.EndsSentence(before[--i].Code))
                    return true;
            return false;
        }

        // A word too long for a line has to be torn as it was.
        if (float.IsPositiveInfinity(cost[lines.Length, stops - 1]))
            return false;
        bool isWhole = true;
        for (int n = lines.Length, to = stops - 1; n > 0; to = from[n--, to])
        {
            int start = chances[from[n, to]];
            lines[n - 1] = Measure(cells, start, chances[to], n == 1 ? lines[0].Start : text.Sources[cells[start].Letter]);
            isWhole &= n == 1 || RoughnessAt(start) < Breaks.Torn;
        }
        return isWhole;
    }

    /// <summary>How much it disturbs if a line begins with this cell.</summary>
    float RoughnessAt(int cell)
    {
        int gap = cell;
        while (IsGap(cells[gap - 1]))
            gap--;
        var letters = CollectionsMarshal.AsSpan(text.Letters);
        return Breaks.Roughness(letters[..cells[gap].Letter], letters[cells[cell].Letter..]);
    }
}
