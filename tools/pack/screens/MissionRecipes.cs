/*
 * Describes one package with the fixed pictures of the missions app. When the recipe is made, Fill
 * adds the small drawings as shared sprites, the tea table and teapot as separate parts, and two
 * blurred places, each in an atlas of its own. The two places come from another folder and are
 * therefore named beside the folder's own files.
 */
namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The pictures that the missions app always has; those of single missions are downloads.</summary>
static class MissionRecipes
{
    const string Folder = "missions";

    public static IEnumerable<Recipe> All(Source source) =>
        [Recipe.Package(Folder, 2, [.. source.Files(Folder), "backgrounds/backstage.svg", "backgrounds/cafe.svg"], Fill)];

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json($"{Folder}/parts.json");
        // Drawings in subfolders, such as those for the tea, are left out here because they are
        // saved separately below.
        string[] small = [.. source.Files(Folder, "*.svg").Where(file => Path.GetDirectoryName(file) == Folder)];
        UiRecipes.Pictures(package, source, Folder, small, 2, slices.RootElement);
        var teapot = source.Drawing($"{Folder}/tea/teapot.svg");
        Atlas.SaveParts(
            package,
            $"{Folder}/tea",
            1.5f,
            [
                ("pot", teapot.Without("lid")),
                ("lid", teapot.Only("lid")),
                ("table", source.Drawing($"{Folder}/tea/tea-table.svg")),
            ]
        );
        // The veil is a colour with its alpha first: 0xB8 covers backstage by about 72 percent,
        // 0x60 the café by about 38.
        Backdrop(package, source, "backstage", 3, 0xB81A1232);
        Backdrop(package, source, "cafe", 1, 0x602A1E46);
    }

    /// <summary>A place, out of focus and under a veil.</summary>
    static void Backdrop(PackageWriter package, Source source, string place, float blur, uint veil)
    {
        var drawing = source.Drawing($"backgrounds/{place}.svg");
        using var small = drawing.Draw(.4f).Pixels;
        var soft = People.Draw(small.Width, small.Height, canvas =>
        {
            using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp) };
            canvas.DrawBitmap(small, 0, 0, SKSamplingOptions.Default, paint);
            canvas.DrawColor(new SKColor(veil), SKBlendMode.SrcOver);
        });
        var atlas = new Atlas($"{Folder}/{place}");
        // The pixels are drawn at .4, but the sprite is given the drawing's full size, so a place
        // 1000 units wide takes 400 pixels and is still laid out as 1000.
        atlas.Add($"{Folder}/backdrop/{place}", new(soft, 0, 0), drawing.Size, SKRect.Create(drawing.Size));
        atlas.Save(package);
    }
}
