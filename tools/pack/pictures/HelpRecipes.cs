namespace Pack;

using System.Text.Json.Nodes;
using SkiaSharp;

/// <summary>Pictures of the pages that explain an app when it is first opened.</summary>
static class HelpRecipes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        var texts = source.Files("texts", "*.tsv").SelectMany(source.Table).ToLookup(text => text["key"]);
        foreach (var help in source.Node("tables/design/help.json")["help"]!.AsArray())
        foreach (var (index, page) in help!["pages"]!.AsArray().Index())
        {
            var pointer = new Pointer(
                (string)page!["place"]!,
                [.. page["tap"]!.AsArray().Select(side => (float)side!)],
                (string?)page["who"] ?? ""
            );
            var path = $"Tutorial/{help["for"]}_{index + 1:00}";
            var words = page["words"]?.AsObject();
            var pictures =
                words == null
                    ? Picture.Alike(path, 2, pointer.Needs, () => pointer.Draw(source), pointer.Facts())
                    : Language.All.Select(language =>
                        Worded(path, pointer, [.. words.Select(word => Label(word, language))], language)
                    );
            foreach (var picture in pictures)
                yield return picture;
        }

        ButtonLabel Label(KeyValuePair<string, JsonNode?> word, Language language) =>
            texts[word.Key].FirstOrDefault() is { } text
                ? new(text.In(language), (float)word.Value![0]!, (float)word.Value[1]!)
                : throw new UnknownName("text", word.Key);

        Recipe Worded(string path, Pointer pointer, ButtonLabel[] labels, Language language) =>
            Picture.Recipe(
                $"{path}_{language.Name}",
                1,
                pointer.Needs,
                () => pointer.Draw(source, labels, language),
                $"{pointer.Facts()} {string.Join(' ', labels)}"
            );
    }
}

/// <summary>What stands on a button, round its middle.</summary>
readonly record struct ButtonLabel(string Text, float X, float Y);

/// <summary>
/// Shows where to tap: a place as the game shows it, without words (content/help/), the lamp on what is meant, and who tells it.
/// The tap's left, top, width and height count in a picture of 640 by 320, as large as the dialog shows it.
/// </summary>
sealed record Pointer(string Place, float[] Tap, string Who)
{
    const int Width = 640,
        Height = 320;
    const float Scale = 1.5f,
        Rim = 6;

    // Letters, as a share of their button's height; half a capital, as a share of their size.
    const float LetterShare = .36f,
        HalfCapital = .36f;

    string File => $"help/{Place}.webp";

    public string[] Needs => [File, .. Who == "" ? [] : new[] { $"portraits/{Who}.svg", "portraits/motions.xml" }];

    public string Facts() => string.Join(' ', Tap);

    public SKBitmap Draw(Source source) => Draw(source, [], Language.Fallback);

    /// <param name="labels">Of the buttons that are lit: nobody looks for an empty one.</param>
    public SKBitmap Draw(Source source, ButtonLabel[] labels, Language language) =>
        People.Draw((int)(Width * Scale), (int)(Height * Scale), canvas =>
        {
            canvas.Scale(Scale);
            using var screen = SKImage.FromEncodedData(source.Bytes(File));
            canvas.DrawImage(screen, new SKRect(0, 0, Width, Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
            var tap = SKRect.Create(Tap[0], Tap[1], Tap[2], Tap[3]);
            using var ground = SKBitmap.FromImage(screen);
            var zoom = (float)ground.Width / Width;
            foreach (var label in labels)
            {
                var size = tap.Height * LetterShare;
                ground.GetPixel((int)(label.X * zoom), (int)(label.Y * zoom)).ToHsl(out _, out _, out var light);
                Lettering.Line(
                    canvas,
                    label.Text,
                    language,
                    label.X,
                    label.Y + size * HalfCapital,
                    size,
                    tap.Width * .8f,
                    light > 55 ? Lettering.Ink : Lettering.Paper,
                    700,
                    SKTextAlign.Center
                );
            }

            // Round on what is round; all else is shaded as in the lessons on the screen.
            var corner = (tap.Width == tap.Height ? tap.Width / 2 : Math.Min(tap.Height / 2, 20)) + Rim;
            var lit = new SKRoundRect(SKRect.Inflate(tap, Rim, Rim), corner);
            canvas.Save();
            canvas.ClipRoundRect(lit, SKClipOperation.Difference, antialias: true);
            canvas.DrawColor(new SKColor(0x82120A24), SKBlendMode.SrcOver);
            canvas.Restore();
            using var rim = new SKPaint
            {
                IsAntialias = true,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = 3,
                Color = SKColor.Parse("#FFD27A"),
                ImageFilter = SKImageFilter.CreateDropShadow(0, 0, 7, 7, SKColor.Parse("#FFB84D")),
            };
            canvas.DrawRoundRect(lit, rim);

            // Who tells it stands on the other side, and the arrow comes from there.
            bool isRight = tap.MidX > Width / 2f,
                isLow = tap.MidY > Height * .7f;
            if (Who != "")
                People.Draw(canvas, "portraits/" + Who, "smile", new(isRight ? 96 : Width - 96, 214), .54f);
            canvas.Translate(
                isRight ? tap.Left + tap.Width * .2f : tap.Right - tap.Width * .2f,
                isLow ? tap.Top + tap.Height * .2f : tap.Bottom - tap.Height * .2f
            );
            canvas.RotateDegrees((isRight ? 45 : 135) * (isLow ? 1 : -1));
            Picture.Put(canvas, "parts/tutorial-arrow", -42, 0, 84);
        });
}
