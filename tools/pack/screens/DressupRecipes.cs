namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The dress-up app's own pictures, and the backgrounds that are no places: patterns and the layered sky.</summary>
static class DressupRecipes
{
    const string Folder = "dressup",
        SkyCode = "night_sky";
    static readonly SKSizeI iconSize = new(420, 240);

    /// <summary>From back to front, named as the background's template looks for them.</summary>
    static readonly string[] skyLayers = ["sky", "star_01", "star_02", "cloud_01", "cloud_02"];

    public static IEnumerable<Recipe> All(Source source) =>
        [
            Recipe.Package(Folder, 2, source.Files(Folder), Fill),
            .. Sky(),
            .. source.Files($"{Folder}/patterns").SelectMany(Pattern),
        ];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json($"{Folder}/parts.json");
        string[] small = [.. source.Files(Folder, "*.svg").Where(file => Path.GetDirectoryName(file) == Folder)];
        UiRecipes.Pictures(package, source, Folder, small, 2, slices.RootElement);
        Atlas.SaveParts(package, $"{Folder}/large", 1.5f, [("notebook", source.Drawing($"{Folder}/large/notebook.svg"))]);
    }

    static IEnumerable<Recipe> Sky()
    {
        string[] files = [.. skyLayers.Select(layer => $"{Folder}/sky/{layer}.svg")];
        yield return Recipe.Bundle("collection/bg/" + SkyCode, 1, files, (package, from) =>
        {
            foreach (var (layer, file) in skyLayers.Zip(files))
                AddPicture(package, layer, from.Drawing(file).Draw(1).Pixels);
        });
        yield return Icon(SkyCode, files, (canvas, from) =>
        {
            foreach (var file in files)
                canvas.DrawBitmap(from.Drawing(file).Draw(iconSize.Width / 1750f).Pixels, 0, 0, SKSamplingOptions.Default);
        });
    }

    static IEnumerable<Recipe> Pattern(string file)
    {
        var code = Path.GetFileNameWithoutExtension(file);
        yield return Recipe.Bundle($"collection/bg/{code}_pattern", 1, [file], (package, from) =>
            AddPicture(package, code + "_pattern", from.Drawing(file).Draw(1).Pixels)
        );
        yield return Icon(code, [file], (canvas, from) =>
        {
            using var tile = from.Drawing(file).Draw(.75f).Pixels;
            using var paint = new SKPaint { Shader = tile.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat) };
            canvas.DrawPaint(paint);
        });
    }

    static Recipe Icon(string code, string[] files, Action<SKCanvas, Source> draw) =>
        Recipe.Bundle("zevevida/bg/" + code, 1, files, (package, from) =>
            package.AddPhoto(code, People.Draw(iconSize.Width, iconSize.Height, canvas => draw(canvas, from)))
        );

    /// <summary>Without loss: layers keep their transparency, and tiles their seams.</summary>
    static void AddPicture(PackageWriter package, string name, SKBitmap picture) =>
        package.AddTexture(name, picture.Width, picture.Height, PackageWriter.Pack(picture));
}
