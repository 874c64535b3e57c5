namespace Pack;

using System.Text.Json;
using Pack.Tables;
using SkiaSharp;

/// <summary>The anniversary's decorations, and the pictures of particle effects.</summary>
static class FestivePictures
{
    static readonly (string Name, string Drawing)[] decorations =
    [
        ("Star_A", "star-a"),
        ("Star_B", "star-b"),
        ("Flag_L", "flags-left"),
        ("Flag_R", "flags-right"),
    ];

    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var file in source.Files("effects", "*.svg"))
            yield return Copy(source, "Effect/" + Path.GetFileNameWithoutExtension(file), file);

        var anniversary = source.Node("tables/design/town.json")["anniversary"]!;
        var code = (string)anniversary["code"]!;
        var title = anniversary["title"].Deserialize<Words>(Design.Json)!;
        var poster = source.Posters.Of(code);
        yield return Picture.Recipe("AppIcon/Event/" + code, 2, poster.Needs, () => Picture.Tile(192, poster), poster.Facts());
        foreach (var (name, drawing) in decorations)
            yield return Copy(source, $"EventBanner/{code}/Anniversary_{name}_{code}", $"anniversary/{drawing}.svg");
        const string ground = "anniversary/ground.svg";
        foreach (var language in Language.All)
            yield return Picture.Recipe(
                $"EventBanner/{code}/Anniversary_BG_{code}_{language.Name}",
                2,
                [ground],
                () =>
                    Draw(source, ground, canvas =>
                        Lettering.Lines(
                            canvas,
                            title.In(language),
                            language,
                            600,
                            128,
                            46,
                            480,
                            1,
                            Lettering.Gold,
                            800,
                            SKTextAlign.Center
                        )
                    ),
                title.In(language)
            );
    }

    public static Recipe Copy(Source source, string path, string file) =>
        Picture.Recipe(path, 1, [file], () => Draw(source, file, null));

    static SKBitmap Draw(Source source, string file, Action<SKCanvas>? drawOver)
    {
        var svg = source.Drawing(file);
        var drawing = svg.Draw(1);
        return People.Draw((int)svg.Size.Width, (int)svg.Size.Height, canvas =>
        {
            canvas.DrawBitmap(drawing.Pixels, drawing.X, drawing.Y, SKSamplingOptions.Default);
            drawOver?.Invoke(canvas);
        });
    }
}
