namespace Pack;

using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;

/// <summary>Words in pictures: with a soft shade beneath, so that they stand on any ground. Only ink, for light ground, has none.</summary>
static partial class Lettering
{
    public static readonly SKColor Gold = SKColor.Parse("#F2B65A"),
        Paper = SKColor.Parse("#FBF5EA"),
        Ink = SKColor.Parse("#341A3E");

    /// <summary>One line, drawn smaller if it is wider than <paramref name="width"/>.</summary>
    public static void Line(
        SKCanvas canvas,
        string text,
        Language language,
        float x,
        float y,
        float size,
        float width,
        SKColor colour,
        int weight,
        SKTextAlign align = SKTextAlign.Left
    )
    {
        using var font = Font(language, text, size, weight);
        var wide = font.MeasureText(text);
        if (wide > width)
            font.Size = size * width / wide;
        Draw(canvas, text, font, x, y, colour, align);
    }

    /// <summary>Breaks the text into at most so many lines, drawn smaller until they fit; returns the foot of the last.</summary>
    public static float Lines(
        SKCanvas canvas,
        string text,
        Language language,
        float x,
        float top,
        float size,
        float width,
        int most,
        SKColor colour,
        int weight,
        SKTextAlign align = SKTextAlign.Left
    )
    {
        // What has not been written yet, tools/check names with its line.
        if (text == "")
            return top;
        using var font = Font(language, text, size, weight);
        // A title without blanks has no good place to break: rather a little smaller on one line. A sentence may break at its stops.
        var hasPlaceToBreak = text.Contains(' ') || text[..^1].IndexOfAny(['、', '。', '！', '？', '，']) >= 0;
        if (!hasPlaceToBreak && width / font.MeasureText(text) is > .72f and < 1 and var fit)
            font.Size *= fit * .99f;
        // Rather a little smaller than with a torn word, too.
        var full = font.Size;
        while (Break(text, font, width) is var tried && (tried.IsTorn || tried.Lines.Count > most) && font.Size > full * .68f)
            font.Size *= .97f;
        if (font.Size <= full * .68f)
            font.Size = full;
        var lines = Break(text, font, width).Lines;
        // A long word takes a line of its own, however wide.
        while ((lines.Count > most || lines.Exists(line => font.MeasureText(line) > width)) && font.Size > size * .5f)
        {
            font.Size *= .94f;
            lines = Break(text, font, width).Lines;
        }
        lines = Balance(text, font, width, lines.Count) ?? lines;
        var step = font.Size * 1.28f;
        for (var i = 0; i < lines.Count; i++)
            Draw(canvas, lines[i], font, x, top + font.Size + step * i, colour, align);
        return top + step * lines.Count;
    }

    static (List<string> Lines, bool IsTorn) Break(string text, SKFont font, float width)
    {
        var lines = new List<string> { "" };
        var isTorn = false;
        foreach (var part in Parts(text, font, width, ref isTorn))
        {
            if (lines[^1] != "" && MayBegin(part) && font.MeasureText((lines[^1] + part).TrimEnd()) > width)
                lines.Add("");
            lines[^1] += part;
        }
        return ([.. lines.Select(line => line.TrimEnd())], isTorn);
    }

    /// <summary>So many lines that end where a reader pauses and are about equally long; null if a word is longer than a line.</summary>
    static List<string>? Balance(string text, SKFont font, float width, int count)
    {
        // What an end between two words, and a stop within a line, are worth against lines of unequal length.
        const float roughness = .35f,
            mixture = .15f;
        var isTorn = false;
        string[] parts = [.. Parts(text, font, width, ref isTorn)];
        var share = font.MeasureText(text) / count;
        return From(0, count).Lines;

        (float Cost, List<string>? Lines) From(int first, int left)
        {
            (float Cost, List<string>? Lines) best = (float.PositiveInfinity, null);
            for (var next = left == 1 ? parts.Length : first + 1; next <= parts.Length - left + 1; next++)
            {
                var line = string.Concat(parts[first..next]).TrimEnd();
                var length = font.MeasureText(line);
                if (length > width)
                    break;
                var cost = MathF.Pow(length / share - 1, 2);
                if (line.SkipLast(1).Any(sign => Breaks.EndsSentence(sign)))
                    cost += mixture;
                List<string>? rest = [];
                if (left > 1)
                {
                    if (!MayBegin(parts[next]))
                        continue;
                    (var later, rest) = From(next, left - 1);
                    cost += later + roughness * Breaks.Roughness(line[^1], parts[next][0]);
                }
                if (cost < best.Cost)
                    best = (cost, [line, .. rest!]);
            }
            return best;
        }
    }

    static bool MayBegin(string line) => !"、。，．！？：；」』）…ー・”’～,.!?:;)".Contains(line[0]);

    static IEnumerable<string> Parts(string text, SKFont font, float width, ref bool isTorn) =>
        text.Contains(' ')
            ? text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => word + " ")
            : Phrases(text, font, width, ref isTorn);

    /// <summary>Where no blanks part the words: what is better not torn, unless it is longer than a line. Numbers and Latin words always stay whole.</summary>
    static List<string> Phrases(string text, SKFont font, float width, ref bool isTorn)
    {
        var phrases = new List<string>();
        foreach (var match in Signs().EnumerateMatches(text))
        {
            var sign = text.Substring(match.Index, match.Length);
            var isInside =
                phrases.Count > 0
                && (!Breaks.Between(phrases[^1][^1], sign[0]) || Breaks.Roughness(phrases[^1][^1], sign[0]) > .5f);
            var fits = isInside && font.MeasureText(phrases[^1] + sign) <= width;
            if (fits)
                phrases[^1] += sign;
            else
                phrases.Add(sign);
            isTorn |= isInside && !fits;
        }
        return phrases;
    }

    [GeneratedRegex(@"[A-Za-z0-9,+%]+|.", RegexOptions.Singleline)]
    private static partial Regex Signs();

    static SKFont Font(Language language, string text, float size, int weight)
    {
        var font = new SKFont(
            SKTypeface.FromFamilyName(language.Font, weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright),
            size
        )
        {
            Subpixel = true,
        };
        // Where the usual font is missing, any that knows the letters is better than boxes.
        if (
            text.EnumerateRunes()
                .Where(letter => font.GetGlyph(letter.Value) == 0)
                .Select(letter => letter.Value)
                .FirstOrDefault()
                is > 0
                    and var unknown
            && SKFontManager.Default.MatchCharacter(
                null,
                weight,
                (int)SKFontStyleWidth.Normal,
                SKFontStyleSlant.Upright,
                null,
                unknown
            )
                is { } other
        )
            font.Typeface = other;
        return font;
    }

    static void Draw(SKCanvas canvas, string text, SKFont font, float x, float y, SKColor colour, SKTextAlign align)
    {
        using var shadow = new SKPaint
        {
            IsAntialias = true,
            Color = new SKColor(0xFF120A24).WithAlpha((byte)(colour.Alpha * .7f)),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4),
        };
        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        if (colour != Ink)
            canvas.DrawText(text, x, y + 3, align, font, shadow);
        canvas.DrawText(text, x, y, align, font, paint);
    }
}
