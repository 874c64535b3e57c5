namespace Engine;

using System.Numerics;

public sealed partial class TextGenerator
{
    /// <summary>The gap before an index of the text: its x, the baseline and the font size there.</summary>
    internal (float X, float Baseline, float Size) Gap(int index)
    {
        var letter = text.Sources.BinarySearch(index);
        if (letter < 0)
            letter = ~letter;
        if (letter < text.Sources.Count)
        {
            var cell = CellAt(text.Sources[letter]);
            var at = lines[LineOf(cell)];
            return (cells[cell].X, at.Baseline, at.Size * scale);
        }
        var last = lines[^1];
        var x = last.First < last.End ? cells[last.End - 1].X + cells[last.End - 1].Advance * scale : last.X;
        return (x, last.Baseline, last.Size * scale);
    }

    /// <summary>The index whose gap is nearest to a place in the rectangle.</summary>
    internal int IndexAt(Vector2 place)
    {
        var line = 0;
        while (line < lines.Count - 1 && Middle(line) + Middle(line + 1) < place.Y * 2)
            line++;
        for (var i = lines[line].First; i < lines[line].End; i++)
            if (cells[i].Kind == CellKind.LineBreak || place.X < cells[i].X + cells[i].Advance * scale / 2)
                return text.Sources[cells[i].Letter];
        return line < lines.Count - 1 ? lines[line + 1].Start : source.Length;
    }

    float Middle(int line) => lines[line].Baseline - lines[line].Size * scale * TextSettings.EyeLine;
}
