using System.Text.RegularExpressions;
using SkiaSharp;

namespace Pack;

/// <summary>The pages that the game shows: terms, help, odds. One file for each page and language, and what they share.</summary>
static partial class PageRecipes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        if (source.Files("page").Length == 0)
            yield break;
        var facts = new PageFacts(source);
        foreach (var language in Language.All)
        foreach (var file in source.Files("page/" + language.Column, "*.md"))
        {
            // A reader who has chosen a language keeps it from page to page.
            var body = Place()
                .Replace(source.Text(file), place => facts.Read(place.Groups[1].Value, language))
                .Replace(".html)", $".html?lang={language.Column})");
            yield return new(Path.ChangeExtension(file, ".html"), 1, [file], _ => Encoding.GetBytes(Whole(body, language)))
            {
                Facts = body,
            };
        }
        yield return new("page/style.css", 1, ["page/style.css"], from => from.Bytes("page/style.css"));
        foreach (var row in source.Table("page/pictures.tsv"))
        {
            var poster = Poster.Of(row);
            yield return new($"page/picture/{row["id"]}.webp", 1, poster.Needs, _ => Banner(poster), 1)
            {
                Facts = poster.Facts(),
            };
        }
    }

    static readonly System.Text.UTF8Encoding Encoding = new(false);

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
                .Select(other => $"""<a href="?lang={other.Column}" lang="{other.Column}">{other.Own}</a>""")
        );
        return $"""
            <!doctype html>
            <html lang="{(language.Column == "zh" ? "zh-Hant" : language.Column)}">
            <head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>{title}</title><link rel="stylesheet" href="style.css"></head>
            <body>
            <nav>{others}</nav>
            <main>
            {Markdown.ToHtml(body)}</main>
            </body>
            </html>

            """;
    }

    static byte[] Banner(Poster poster)
    {
        const int width = 960,
            height = 300;
        using var picture = People.Draw(width, height, canvas =>
        {
            canvas.ClipRoundRect(new(new SKRect(0, 0, width, height), 16), antialias: true);
            poster.Draw(canvas, width, height);
        });
        using var pixels = picture.PeekPixels();
        using var file = pixels.Encode(SKEncodedImageFormat.Webp, 86)!;
        return file.ToArray();
    }
}
