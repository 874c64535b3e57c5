using System.Text.Json;
using System.Text.Json.Nodes;
using Pack.Tables;
using SkiaSharp;

namespace Pack;

/// <summary>Pictures that the server's own tables name: of news, link banners and popups, and the paper of the stamp cards.</summary>
static class NewsPictures
{
    public static IEnumerable<Recipe> All(Source source)
    {
        var poster = Poster.Read(source);
        return [.. News(source, poster), .. Popups(source, poster), .. Cards(source, poster)];
    }

    static JsonNode Read(Source source, string table) => source.Node($"tables/server/{table}.json");

    static Words WordsOf(JsonNode? words) => words.Deserialize<Words>(Design.Json)!;

    static IEnumerable<Recipe> News(Source source, Func<string, Poster> poster)
    {
        var news = Read(source, "notice");
        foreach (var notice in news["notices"]!.AsArray())
            if ((string?)notice!["picture"] is { } picture && poster("news_" + picture) is var shown)
                yield return Picture.Recipe(
                    "News/" + picture,
                    1,
                    shown.Needs,
                    () => People.Draw(752, 236, canvas => shown.Draw(canvas, 752, 236)),
                    shown.Facts()
                );
        foreach (var link in news["links"]!.AsArray())
        foreach (var language in Language.All)
        {
            var (people, title) = (poster("link_" + link!["id"]), language.Of(WordsOf(link["title"])));
            yield return Picture.Recipe(
                "LinkBanner/" + ((string)link["image"]!).Replace("{lang}", language.Column),
                1,
                people.Needs,
                () => Banner(people, language, title),
                $"{people.Facts()} {title}"
            );
        }
    }

    /// <summary>Low and wide: people lean in from below, and the title is as large as the row allows.</summary>
    static SKBitmap Banner(Poster poster, Language language, string title) => People.Draw(960, 190, canvas =>
        {
            poster.Ground(canvas, 960, 190);
            canvas.Save();
            canvas.Translate(0, -36);
            poster.Troupe(canvas, 960, 330, .76f);
            canvas.Restore();
            using (
                var shade = new SKPaint
                {
                    Shader = SKShader.CreateLinearGradient(
                        new(0, 0),
                        new(620, 0),
                        [new SKColor(0xF01A0F38), new SKColor(0xC01A0F38), new SKColor(0x001A0F38)],
                        [0, .6f, 1],
                        SKShaderTileMode.Clamp
                    ),
                }
            )
                canvas.DrawRect(0, 0, 960, 190, shade);
            Lettering.Line(canvas, title, language, 44, 112, 50, 470, Lettering.Gold, 800);
        });

    static IEnumerable<Recipe> Popups(Source source, Func<string, Poster> poster)
    {
        foreach (var popup in Read(source, "popup").AsArray())
        foreach (var language in Language.All)
        {
            var (shown, title, text) = (poster((string)popup!["code"]!), WordsOf(popup["title"]), WordsOf(popup["text"]));
            yield return Picture.Recipe(
                $"Popup/Banner_Modal_{popup["code"]}_{language.Name}_1",
                1,
                shown.Needs,
                () => People.Draw(960, 540, canvas => shown.Draw(canvas, 960, 540, language, title, text)),
                $"{shown.Facts()} {language.Of(title)} {language.Of(text)}"
            );
        }
    }

    static IEnumerable<Recipe> Cards(Source source, Func<string, Poster> poster)
    {
        var papers = new HashSet<string>();
        foreach (var card in Read(source, "login_bonus").AsArray())
        {
            if ((string?)card!["background_pattern_image"] is { } pattern && papers.Add(pattern))
            {
                var colour = People.Colour((poster(pattern).Cast[0] - 1) % 7 + 1);
                foreach (
                    var picture in Picture.Alike(
                        "LoginBonus/PatternBG/" + pattern,
                        1,
                        ["ui/icons/star-on.svg"],
                        () => Picture.Pattern(256, colour),
                        colour.ToString()
                    )
                )
                    yield return picture;
            }
            foreach (
                var (field, folder, isRich) in new[]
                {
                    ("icon_outline_image", "IconBG", false),
                    ("rich_icon_outline_image", "IconBG_Rich", true),
                }
            )
                if ((string?)card[field] is { } paper && papers.Add(folder + paper))
                    yield return Picture.Recipe($"LoginBonus/{folder}/{paper}", 1, ["ui/icons/star-on.svg"], () => Paper(isRich));
        }
    }

    /// <summary>The field of a day: velvet with a brass edge; days with a better reward lie under the lamp.</summary>
    static SKBitmap Paper(bool isRich) => People.Draw(200, 200, canvas =>
        {
            var box = new SKRoundRect(new SKRect(6, 6, 194, 194), 20);
            string[] colours = isRich ? ["#FFF1CF", "#F2B65A", "#C98F45"] : ["#6B4391", "#4A2C6B", "#2A1E46"];
            using (
                var ground = new SKPaint
                {
                    IsAntialias = true,
                    Shader = SKShader.CreateLinearGradient(
                        new(0, 0),
                        new(0, 200),
                        [.. colours.Select(SKColor.Parse)],
                        SKShaderTileMode.Clamp
                    ),
                }
            )
                canvas.DrawRoundRect(box, ground);
            using var edge = new SKPaint
            {
                IsAntialias = true,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = 3,
                Color = SKColor.Parse(isRich ? "#FFF6E0" : "#C98F45"),
            };
            canvas.DrawRoundRect(box, edge);
            if (!isRich)
                return;
            using var glow = new SKPaint
            {
                BlendMode = SKBlendMode.Screen,
                Shader = SKShader.CreateRadialGradient(
                    new(100, 90),
                    90,
                    [new SKColor(0xC0FFFFFF), new SKColor(0x00FFFFFF)],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawRoundRect(box, glow);
            foreach (var (x, y) in new[] { (28f, 28f), (172, 28), (28, 172), (172, 172) })
                Picture.Put(canvas, "icons/star-on", x, y, 22);
        });
}
