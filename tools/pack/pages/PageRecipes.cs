namespace Pack;

using System.Text.RegularExpressions;
using SkiaSharp;

/// <summary>The pages that the game shows: terms, help, odds. One file for each page and language, and what they share.</summary>
static partial class PageRecipes
{
    // Of the pictures.
    const int Width = 960,
        Height = 300;

    public static IEnumerable<Recipe> All(Source source)
    {
        if (source.Files("page").Length == 0)
            yield break;
        var facts = new PageFacts(source);
        foreach (var language in Language.All)
        foreach (var file in source.Files("page/" + language.Code, "*.md"))
        {
            // A reader who has chosen a language keeps it from page to page.
            var body = Place()
                .Replace(source.Text(file), place => facts.Read(place.Groups[1].Value, language))
                .Replace(".html)", $".html?lang={language.Code})");
            yield return new(Path.ChangeExtension(file, ".html"), 2, [file], _ => encoding.GetBytes(Whole(body, language)))
            {
                Facts = body,
            };
        }
        yield return new("page/style.css", 1, ["page/style.css"], from => from.Bytes("page/style.css"));
        foreach (var row in source.Table("page/pictures.tsv"))
            yield return row["tap"] == "" ? OfPoster(row) : OfPointer(row);
    }

    static Recipe OfPoster(Row row)
    {
        var poster = Poster.Of(row);
        return Banner(row, poster.Needs, poster.Facts(), new(0, 0, Width, Height), (canvas, _) =>
            poster.Draw(canvas, Width, Height)
        );
    }

    /// <summary>Where to tap, in the middle of the banner.</summary>
    static Recipe OfPointer(Row row)
    {
        var pointer = new Pointer(row["place"], [.. row["tap"].Split(' ').Select(float.Parse)], row["people"]);
        var middle = new SKRect(Width / 2 - Height, 0, Width / 2 + Height, Height);
        return Banner(row, pointer.Needs, pointer.Facts(), middle, (canvas, source) =>
        {
            using var picture = pointer.Draw(source);
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, middle, new SKSamplingOptions(SKCubicResampler.Mitchell));
        });
    }

    static readonly System.Text.UTF8Encoding encoding = new(false);

    /// <summary>A number or a table that comes from the game's own tables.</summary>
    [GeneratedRegex(@"\{\{([^}]+)\}\}")]
    private static partial Regex Place();

    static string Whole(string body, Language language)
    {
        var title = body.Split('\n')[0].TrimStart('#', ' ');
        var others = string.Join(
            " ",
            Language
                .All.Where(other => other != language)
                .Select(other => $"""<a href="?lang={other.Code}" lang="{other.Code}">{other.OwnName}</a>""")
        );
        return $"""
            <!doctype html>
            <html lang="{language.Culture}">
            <head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>{title}</title><link rel="stylesheet" href="style.css"></head>
            <body>
            <nav>{others}</nav>
            <main>
            {Markdown.ToHtml(body)}</main>
            </body>
            </html>

            """;
    }

    static Recipe Banner(Row row, string[] needs, string facts, SKRect room, Action<SKCanvas, Source> draw) =>
        new(
            $"page/picture/{row["id"]}.webp",
            2,
            needs,
            source =>
            {
                using var picture = People.Draw(Width, Height, canvas =>
                {
                    canvas.ClipRoundRect(new(room, 16), antialias: true);
                    draw(canvas, source);
                });
                using var pixels = picture.PeekPixels();
                using var file = pixels.Encode(SKEncodedImageFormat.Webp, 86)!;
                return file.ToArray();
            },
            1
        )
        {
            Facts = facts,
        };
}
