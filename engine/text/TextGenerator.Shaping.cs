namespace Engine;

using System.Runtime.InteropServices;
using System.Text;

public sealed partial class TextGenerator
{
    const char EmSpace = '\u2001';

    void Shape()
    {
        cells.Clear();
        glyphs.Clear();
        shifts.Clear();
        var letters = CollectionsMarshal.AsSpan(text.Letters);
        for (var i = 0; i < letters.Length; )
        {
            var letter = letters[i];
            if (letter is '\n' or '\r' or '\t' or EmSpace)
            {
                AddEmpty(letter, i++);
                continue;
            }
            // Colours do not end a run, so letters keep their places while a text appears letter by letter.
            int style = text.StyleOf[i],
                end = i;
            FontFace? face = null;
            var chain = ChainOf(text.Styles[style]);
            while (
                end < letters.Length
                && letters[end] is not ('\n' or '\r' or '\t' or EmSpace)
                && SameShape(style, text.StyleOf[end])
            )
            {
                Rune.DecodeFromUtf16(letters[end..], out var rune, out var length);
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

    bool SameShape(int a, int b) => a == b || text.Styles[a] with { Color = null } == text.Styles[b] with { Color = null };

    FontChain ChainOf(in TextStyle style) =>
        Fonts.Chain(settings.Font, style.Bold ? Math.Max(700, settings.Weight) : settings.Weight, style.Italic);

    void AddEmpty(char letter, int index)
    {
        var size = text.Styles[text.StyleOf[index]].Size;
        cells.Add(
            new Cell
            {
                Letter = index,
                Code = letter,
                Style = text.StyleOf[index],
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
        var size = this.text.Styles[this.text.StyleOf[start]].Size;
        for (var g = 0; g < run.Glyphs.Length; )
        {
            int letter = run.Letters[g],
                first = g;
            Rune.DecodeFromUtf16(text[letter..], out var rune, out _);
            var code = rune.Value;
            float pen = 0;
            for (; g < run.Glyphs.Length && run.Letters[g] == letter; g++)
            {
                glyphs.Add(run.Glyphs[g]);
                shifts.Add(new(pen + run.Shifts[g].X * size, run.Shifts[g].Y * size));
                pen += run.Advances[g] * size;
            }
            cells.Add(
                new Cell
                {
                    Letter = start + letter,
                    Code = code,
                    Style = this.text.StyleOf[start + letter],
                    Face = face,
                    Glyph = glyphs.Count - (g - first),
                    GlyphCount = g - first,
                    Advance = pen + settings.Spacing,
                    Kind = code switch
                    {
                        ' ' => CellKind.Space,
                        Breaks.Tie or Breaks.WideSpace => CellKind.Blank,
                        _ => CellKind.Ink,
                    },
                }
            );
        }
    }
}
