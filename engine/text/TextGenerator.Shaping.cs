using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

public sealed partial class TextGenerator
{
    const char EmSpace = '\u2001';

    void Shape()
    {
        _cells.Clear();
        _glyphs.Clear();
        _shifts.Clear();
        var letters = CollectionsMarshal.AsSpan(_text.Letters);
        for (int i = 0; i < letters.Length; )
        {
            char letter = letters[i];
            if (letter is '\n' or '\r' or '\t' or EmSpace)
            {
                AddEmpty(letter, i++);
                continue;
            }
            // Colours do not end a run, so letters keep their places while a text appears letter by letter.
            int style = _text.StyleOf[i],
                end = i;
            FontFace? face = null;
            var chain = ChainOf(_text.Styles[style]);
            while (
                end < letters.Length
                && letters[end] is not ('\n' or '\r' or '\t' or EmSpace)
                && SameShape(style, _text.StyleOf[end])
            )
            {
                Rune.DecodeFromUtf16(letters[end..], out var rune, out int length);
                var next = chain.Find(letters, end, rune.Value, end > i ? face : null);
                if (end > i && next != face)
                    break;
                face = next;
                end += length;
            }
            AddRun(face!, letters[i..end], i);
            i = end;
        }
    }

    bool SameShape(int a, int b) => a == b || _text.Styles[a] with { Color = null } == _text.Styles[b] with { Color = null };

    FontChain ChainOf(in TextStyle style) =>
        Fonts.Chain(_settings.Font, style.Bold ? Math.Max(700, _settings.Weight) : _settings.Weight, style.Italic);

    void AddEmpty(char letter, int index)
    {
        float size = _text.Styles[_text.StyleOf[index]].Size;
        _cells.Add(
            new Cell
            {
                Letter = index,
                Code = letter,
                Style = _text.StyleOf[index],
                Advance = letter switch
                {
                    EmSpace => size,
                    '\t' => size * 2,
                    _ => 0,
                },
                Kind = letter switch
                {
                    EmSpace => CellKind.Blank,
                    '\n' => CellKind.LineBreak,
                    _ => CellKind.Space,
                },
            }
        );
    }

    void AddRun(FontFace face, ReadOnlySpan<char> text, int start)
    {
        var run = face.Shape(text);
        float size = _text.Styles[_text.StyleOf[start]].Size;
        for (int g = 0; g < run.Glyphs.Length; )
        {
            int letter = run.Letters[g],
                first = g;
            Rune.DecodeFromUtf16(text[letter..], out var rune, out _);
            int code = rune.Value;
            float pen = 0;
            for (; g < run.Glyphs.Length && run.Letters[g] == letter; g++)
            {
                _glyphs.Add(run.Glyphs[g]);
                _shifts.Add(new(pen + run.Shifts[g].X * size, run.Shifts[g].Y * size));
                pen += run.Advances[g] * size;
            }
            _cells.Add(
                new Cell
                {
                    Letter = start + letter,
                    Code = code,
                    Style = _text.StyleOf[start + letter],
                    Face = face,
                    Glyph = _glyphs.Count - (g - first),
                    GlyphCount = g - first,
                    Advance = pen + _settings.Spacing,
                    Kind = code switch
                    {
                        ' ' => CellKind.Space,
                        0xA0 or 0x3000 => CellKind.Blank,
                        _ => CellKind.Ink,
                    },
                }
            );
        }
    }
}
