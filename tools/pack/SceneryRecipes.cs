namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Places and memory pictures: whole, for still use, and in layers that shift against each other.</summary>
static class SceneryRecipes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var file in source.Files("memory", "*.svg"))
        {
            var name = Path.ChangeExtension(file, null);
            yield return Recipe.Package(name.Replace('/', '-'), 1, [file], (package, from) =>
                Scenery(package, name, from.Drawing(file))
            );
        }
        foreach (var place in Place.All(source))
            yield return Recipe.Package("backgrounds-" + place.Name, 1, [place.File], (package, from) =>
                Scenery(package, "backgrounds/" + place.Name, place.Drawing(from))
            ) with
            {
                Facts = place.Facts,
            };
    }

    static void Scenery(PackageWriter package, string name, Svg svg)
    {
        Add(package, name, svg, svg.Draw(1));
        foreach (var layer in svg.Groups)
            if (svg.Draw(1, layer).Trim() is { } drawing)
                Add(package, $"{name}/{layer}", svg, drawing);
    }

    // One texture each: large pictures gain nothing from sharing, and a still screen needs only the whole.
    static void Add(PackageWriter package, string name, Svg svg, Drawing drawing)
    {
        using var pixels = drawing.Pixels;
        int w = pixels.Width,
            h = pixels.Height;
        package.AddTexture(name, w, h, PackageWriter.Pack(pixels));
        package.AddSprite(name, name, new(0, 0, w, h), svg.Size, SKRect.Create(drawing.X, drawing.Y, w, h), default);
    }
}
