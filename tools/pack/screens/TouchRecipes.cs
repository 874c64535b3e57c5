namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Visits: the dressing room, the screen's pictures, and the students' reaction tables.</summary>
static class TouchRecipes
{
    static readonly SKSize screen = new(1750, 750);

    /// <summary>How much of the room's drawing lies above the screen.</summary>
    const int RoomTop = 125;

    public static IEnumerable<Recipe> All(Source source) =>
        [
            Recipe.Package("touch", 2, source.Files("touch"), Pictures),
            Recipe.Bundle("csv/touch", 3, VisitTables.Sources, (package, from) =>
            {
                foreach (var (name, text) in VisitTables.All(from))
                    package.Add(name, text);
            }),
        ];

    static void Pictures(PackageWriter package, Source source)
    {
        using var slices = source.Json("touch/parts.json");
        string[] whole = [.. source.Files("touch", "*.svg").Where(file => Path.GetDirectoryName(file) == "touch")];
        UiRecipes.Pictures(package, source, "touch", whole, 2, slices.RootElement);
        Atlas.SaveParts(package, "touch/layers", 1.5f, source.Files("touch/layers").SelectMany(file => Layers(source, file)));
        Room(package, source);
    }

    /// <summary>Each top group of a drawing becomes the sprite "NAME-GROUP", so that it can move by itself.</summary>
    static IEnumerable<(string, Svg)> Layers(Source source, string file)
    {
        var drawing = source.Drawing(file);
        return drawing
            .Groups.Where(group => !group.Contains('-'))
            .Select(group => ($"{Path.GetFileNameWithoutExtension(file)}-{group}", drawing.Only(group)));
    }

    /// <summary>One opaque picture, as every further layer costs a screen of blending; only the bulbs are apart.</summary>
    static void Room(PackageWriter package, Source source)
    {
        var room = source.Drawing("touch/room/dressing-room.svg");
        Add("touch/room", canvas =>
        {
            canvas.Clear(SKColor.Parse("#140C28"));
            canvas.DrawBitmap(room.Draw(1, "far", "mid", "front").Pixels, 0, -RoomTop, SKSamplingOptions.Default);
            var shade = source.Drawing("touch/room/floor-shade.svg").Draw(1).Pixels;
            canvas.DrawBitmap(
                shade,
                new SKRect(0, screen.Height - shade.Height, screen.Width, screen.Height),
                SKSamplingOptions.Default
            );
        });
        foreach (var bulbs in new[] { "bulbs_a", "bulbs_b" })
            Add("touch/" + bulbs, canvas =>
                canvas.DrawBitmap(room.Draw(1, bulbs).Pixels, 0, -RoomTop, SKSamplingOptions.Default)
            );

        void Add(string name, Action<SKCanvas> draw)
        {
            using var picture = new SKBitmap(Svg.Info((int)screen.Width, (int)screen.Height));
            using var canvas = new SKCanvas(picture);
            canvas.Clear(SKColors.Transparent);
            draw(canvas);
            var cut = new Drawing(picture, 0, 0).Trim()!;
            BattleRecipes.AddAlone(
                package,
                name,
                cut.Pixels,
                screen,
                SKRect.Create(cut.X, cut.Y, cut.Pixels.Width, cut.Pixels.Height)
            );
        }
    }
}
