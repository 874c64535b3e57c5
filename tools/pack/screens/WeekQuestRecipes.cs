namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The town map of the weekly requests, the floor of their game, and its cat.</summary>
static class WeekQuestRecipes
{
    const string Folder = "weekquest";

    static readonly string[] movingInCat = ["tail", "fish", "arms", "eyes_blink"];

    public static IEnumerable<Recipe> All(Source source) => [Recipe.Package(Folder, 2, source.Files(Folder), Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json($"{Folder}/parts.json");
        string[] small = [.. source.Files(Folder, "*.svg").Where(file => Path.GetDirectoryName(file) == Folder)];
        UiRecipes.Pictures(package, source, Folder, small, 2, slices.RootElement);
        Atlas.SaveParts(package, $"{Folder}/map", 1, [Whole(source, "scenery/week-map")]);
        Atlas.SaveParts(package, $"{Folder}/game", 1, [Whole(source, "scenery/floor")]);
        Atlas.SaveParts(
            package,
            $"{Folder}/card",
            1.5f,
            [Whole(source, "scenery/postcard"), Whole(source, "scenery/postcard-gold")]
        );
        Atlas.SaveParts(package, $"{Folder}/cat", 1.5f, Cat(source));
        Haze(package, source.Drawing($"{Folder}/scenery/week-map.svg"));
    }

    static (string, Svg) Whole(Source source, string name) => (Path.GetFileName(name), source.Drawing($"{Folder}/{name}.svg"));

    static IEnumerable<(string, Svg)> Cat(Source source)
    {
        var stirring = source.Drawing($"{Folder}/cat/cat-stirring.svg");
        return
        [
            ("stirring", stirring.Without(movingInCat)),
            .. movingInCat.Select(part => (part, stirring.Only(part).Shown(part))),
            Whole(source, "cat/cat-glad"),
            Whole(source, "cat/cat-upset"),
            Whole(source, "cat/cat-asleep"),
        ];
    }

    /// <summary>The map blurred once, behind the result.</summary>
    static void Haze(PackageWriter package, Svg map)
    {
        using var small = map.Draw(.25f).Pixels;
        var haze = People.Draw(small.Width, small.Height, canvas =>
        {
            using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(3, 3, SKShaderTileMode.Clamp) };
            canvas.DrawBitmap(small, 0, 0, SKSamplingOptions.Default, blur);
            canvas.DrawColor(new SKColor(0x8C2A1E46), SKBlendMode.SrcOver);
        });
        var atlas = new Atlas($"{Folder}/haze");
        atlas.Add($"{Folder}/map/haze", new(haze, 0, 0), map.Size, SKRect.Create(map.Size));
        atlas.Save(package);
    }
}
