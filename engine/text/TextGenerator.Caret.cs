using System.Numerics;

namespace Engine;

public sealed partial class TextGenerator
{
    /// <summary>The gap before an index of the text: its x, the baseline and the font size there.</summary>
    internal (float X, float Baseline, float Size) Gap(int index)
    {
        int letter = _text.Sources.BinarySearch(index);
        if (letter < 0)
            letter = ~letter;
        if (letter < _text.Sources.Count)
        {
            int cell = CellAt(_text.Sources[letter]);
            var at = _lines[LineOf(cell)];
            return (_cells[cell].X, at.Baseline, at.Size * _scale);
        }
        var last = _lines[^1];
        float x = last.First < last.End ? _cells[last.End - 1].X + _cells[last.End - 1].Advance * _scale : last.X;
        return (x, last.Baseline, last.Size * _scale);
    }

    /// <summary>The index whose gap is nearest to a place in the rectangle.</summary>
    internal int IndexAt(Vector2 place)
    {
        int line = 0;
        while (line < _lines.Count - 1 && Middle(line) + Middle(line + 1) < place.Y * 2)
            line++;
        for (int i = _lines[line].First; i < _lines[line].End; i++)
            if (_cells[i].Kind == CellKind.LineBreak || place.X < _cells[i].X + _cells[i].Advance * _scale / 2)
                return _text.Sources[_cells[i].Letter];
        return line < _lines.Count - 1 ? _lines[line + 1].Start : _source.Length;
    }

    float Middle(int line) => _lines[line].Baseline - _lines[line].Size * _scale * TextSettings.EyeLine;
}
