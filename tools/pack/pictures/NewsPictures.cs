namespace Pack;

using System.Text.Json;
using System.Text.Json.Nodes;
using Pack.Tables;
using SkiaSharp;

/// <summary>Pictures that the server's own tables name: of news, link banners and popups.</summary>
static class NewsPictures
{
    public static IEnumerable<Recipe> All(Source source)
    {
        var poster = source.Posters.Of;
        return [.. News(source, poster), .. Popups(source, poster)];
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
                    2,
                    shown.Needs,
                    () => People.Draw(752, 236, canvas => shown.Draw(canvas, 752, 236)),
                    shown.Facts()
                );
        foreach (var link in news["links"]!.AsArray())
        foreach (var language in Language.All)
        {
            var people = poster("link_" + link!["id"]);
            var title = WordsOf(link["title"]).In(language);
            yield return Picture.Recipe(
                "LinkBanner/" + ((string)link["image"]!).Replace("{lang}", language.Code),
                2,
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
            var shown = poster((string)popup!["code"]!);
            var title = WordsOf(popup["title"]);
            var text = WordsOf(popup["text"]);
            yield return Picture.Recipe(
                $"Popup/Banner_Modal_{popup["code"]}_{language.Name}_1",
                6,
                shown.Needs,
                () => People.Draw(960, 540, canvas => shown.Draw(canvas, 960, 540, language, title, text)),
                $"{shown.Facts()} {title.In(language)} {text.In(language)}"
            );
        }
    }
}
