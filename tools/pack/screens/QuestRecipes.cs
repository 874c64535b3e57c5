/*
 * Lists the recipes for the quest screens: a package of small parts, a scenery bundle and a list
 * row for each map, and the lantern icons with their event variants. Maps walks the table of
 * chapters and passes each recipe through Once, which turns a repeat into a copy of the first
 * result. Scenery and Row both take their sky and town from Layers, which also applies another
 * light where one is asked for. Bitmaps change hands along the way: Layers gives its two to the
 * caller, and Encode frees what it is given.
 */
namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The chapter maps: their scenery, their lanterns, and the small pictures of the quest screens.</summary>
static class QuestRecipes
{
    const string MapTable = "quest/maps/maps.tsv",
        SecretMap = "quest/maps/map-secret.svg",
        Slices = "quest/parts.json";
    /// <summary>
    /// Measured in units of the map drawing, like row_right in the table: the place that ends up at
    /// the right edge of the row.
    /// </summary>
    const int SecretRowRight = 2660;

    /// <summary>
    /// The order decides the file numbers, pride being 1 and sloth 7, so reordering would put the
    /// wrong lantern under a number.
    /// </summary>
    static readonly string[] tempers = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    public static IEnumerable<Recipe> All(Source source) => [Parts(source), .. Maps(source), .. Lanterns(source)];

    /// <summary>Every drawing that lies directly in the folder becomes the sprite "quest/NAME".</summary>
    static Recipe Parts(Source source)
    {
        string[] drawings = [.. source.Files("quest", "*.svg").Where(file => Path.GetDirectoryName(file) == "quest")];
        return Recipe.Package("quest", 1, [.. drawings, Slices], (package, from) =>
        {
            using var slices = from.Json(Slices);
            UiRecipes.Pictures(package, from, "quest", drawings, 2, slices.RootElement);
        });
    }

    static IEnumerable<Recipe> Maps(Source source)
    {
        // Filled while the maps are enumerated and kept alive by the copies' callbacks, which look
        // up the first recipe's file in it.
        var first = new Dictionary<string, Recipe>();
        foreach (var row in source.Table(MapTable))
        {
            // Quest "001" and chapter "3" give "001003"; the endings _01 and _02 then tell the
            // normal map from the secret one.
            var name = $"{row["quest"]}{row["chapter"].PadLeft(3, '0')}";
            foreach (var recipe in Map($"{name}_01", $"quest/maps/{row["drawing"]}.svg", row.Number("row_right"), row["light"]))
                yield return Once(recipe);
            // Secret maps exist for this quest alone; rows of other quests end here.
            if (row["quest"] != "001")
                continue;
            // The first secret map has a drawing of its own; the later ones are their chapters by night.
            var drawing = $"quest/maps/{row["drawing"]}.svg";
            var secret =
                row.Number("chapter") == 1
                    ? Map($"{name}_02", SecretMap, SecretRowRight)
                    : Map($"{name}_02", drawing, row.Number("row_right"), MapLight.Night);
            foreach (var recipe in secret)
                yield return Once(recipe);
        }

        // Several maps share a drawing, which takes seconds to draw.
        Recipe Once(Recipe recipe)
        {
            // The key must hold all that shapes the result: the extension separates bundle from
            // row, the source tells the drawing, and the facts carry the light and the row's crop.
            // Anything left out would let one map receive another's picture.
            var key = $"{Path.GetExtension(recipe.File)} {recipe.Sources[0]} {recipe.Facts}";
            if (first.TryAdd(key, recipe))
                return recipe;
            // The copy keeps its own file name and takes the first recipe's result, so its stage
            // is one higher than that of the recipe it depends on.
            return recipe with { Make = from => from.Made(first[key].File), Stage = recipe.Stage + 1 };
        }
    }

    /// <param name="light">See <see cref="MapLight"/>; empty for the drawing's own evening.</param>
    static IEnumerable<Recipe> Map(string name, string file, float rowRight, string light = "")
    {
        // The light changes the pictures but is in no source file, so it is recorded in the facts.
        // The row adds its right edge there; the bundle shows the whole map and does not need it.
        var facts = light == "" ? "" : $" lit by {light}";
        yield return Recipe.Bundle("questmap/" + name, 3, [file], (package, from) =>
            Scenery(package, from.Drawing(file), light)
        ) with
        {
            Facts = facts,
        };
        yield return new Recipe($"General_img/QuestMap/{name}.png", 2, [file], from =>
            Encode(Row(from.Drawing(file), rowRight, light))
        )
        {
            Facts = $"{rowRight}{facts}",
        };
    }

    /// <summary>The sky and what stands before it.</summary>
    static (SKBitmap Sky, SKBitmap Town) Layers(Svg map, float zoom, string light)
    {
        var sky = map.Draw(zoom, "sky").Pixels;
        var town = map.Draw(zoom, [.. map.Groups.Where(layer => layer != "sky")]).Pixels;
        if (light == "")
            return (sky, town);
        // The relit pictures are new bitmaps, so the evening ones are freed here. On either path
        // the caller owns both bitmaps returned.
        using (sky)
        using (town)
            return (MapLight.OfSky(sky, light), MapLight.OfTown(town, light));
    }

    /// <summary>Two layers, since each costs a pass over the screen: clouds drift between them. Dialogs stand on the haze.</summary>
    static void Scenery(PackageWriter package, Svg map, string light)
    {
        var (sky, town) = Layers(map, 1, light);
        // A deconstruction cannot be declared with using, so these two names exist to free the
        // bitmaps at the end.
        using var skyPixels = sky;
        using var townPixels = town;
        package.AddTexture("sky", sky.Width, sky.Height, PackageWriter.Pack(sky));
        package.AddTexture("town", town.Width, town.Height, PackageWriter.Pack(town));
        using var haze = People.Draw(sky.Width / 4, sky.Height / 4, canvas =>
        {
            using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(3, 3, SKShaderTileMode.Clamp) };
            // Sky and town are gathered in one layer and blurred together on Restore. The layer
            // opens before the scaling, so the blur counts in pixels of the quarter-size haze: 3
            // there are 12 on the map.
            canvas.SaveLayer(blur);
            canvas.Scale(.25f);
            foreach (var layer in new[] { sky, town })
                canvas.DrawBitmap(layer, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.Restore();
            // Drawn after Restore, the veil itself is not blurred; its alpha 0x73 covers about 45
            // percent.
            canvas.DrawColor(new SKColor(0x732A1E46), SKBlendMode.SrcOver);
        });
        package.AddTexture("haze", haze.Width, haze.Height, PackageWriter.Pack(haze));
    }

    /// <summary>A row of the chapter list: the map's landmark at the right, fading into plum under the title.</summary>
    static SKBitmap Row(Svg map, float right, string light)
    {
        const int width = 1600,
            height = 208;
        const float zoom = .6f;
        var (sky, town) = Layers(map, zoom, light);
        using var skyPixels = sky;
        using var townPixels = town;
        return People.Draw(width, height, canvas =>
        {
            // The clip has to be set before anything is drawn, so that map and fade share the
            // rounded corners.
            canvas.ClipRoundRect(new SKRoundRect(SKRect.Create(width, height), 32), antialias: true);
            foreach (var layer in new[] { sky, town })
                canvas.DrawBitmap(layer, width - right * zoom, height - 712 * zoom, SKSamplingOptions.Default);
            var plum = new SKColor(0xFF1E1340);
            using var fade = new SKPaint();
            // The plum is solid up to 640 pixels, 80 percent at 832 and gone from 1088 on.
            fade.Shader = SKShader.CreateLinearGradient(
                new(0, 0),
                new(width, 0),
                [plum, plum.WithAlpha(204), plum.WithAlpha(0)],
                [.4f, .52f, .68f],
                SKShaderTileMode.Clamp
            );
            canvas.DrawRect(0, 0, width, height, fade);
        });
    }

    /// <summary>A duel's lantern has the colour of its temper; a story's has a book. On an event's map they wear what it is about.</summary>
    static IEnumerable<Recipe> Lanterns(Source source)
    {
        List<(string Name, string File)> lanterns = [("Scenario", "quest/lantern-story.svg")];
        for (var i = 0; i < tempers.Length; i++)
        {
            lanterns.Add(($"Battle_{i + 1}", $"quest/lanterns/lantern-{tempers[i]}.svg"));
            lanterns.Add(($"Boss_{i + 1}", $"quest/lanterns/lantern-boss-{tempers[i]}.svg"));
        }
        // The list holds 15 lanterns: the story's, and a battle and a boss for each of the seven
        // tempers.
        foreach (var (name, file) in lanterns)
            yield return new($"General_img/PartIcon/001/001_{name}.png", 20, [file], from =>
                Encode(from.Drawing(file).Draw(2).Pixels)
            );
        var items = source.Node("tables/design/items.json")["items"]!.AsArray();
        foreach (var one in source.Node("tables/design/town.json")["events"]!.AsArray())
        {
            // Every event needs an item of type "points" that bears its id; First throws if there
            // is none.
            var points = items.First(item => (string?)item!["type"] == "points" && (int?)item["event"] == (int)one!["id"]!);
            string folder = (string)one!["code"]!,
                charm = $"items/icons/{points!["code"]}.svg";
            foreach (var (name, file) in lanterns)
                yield return new($"General_img/PartIcon/{folder}/{folder}_{name}.png", 21, [file, charm], from =>
                    Encode(WithCharm(from.Drawing(file), from.Drawing(charm)))
                );
        }
    }

    /// <summary>The charm hangs on a cord beside the lantern, above the number and the stars.</summary>
    static SKBitmap WithCharm(Svg lantern, Svg charm)
    {
        const int zoom = 2,
            size = 60;
        using var body = lantern.Draw(zoom).Pixels;
        // The charm is fitted to 60 units in height at double zoom, or 120 pixels: a drawing 128
        // high is scaled by .9375.
        using var hung = charm.Draw(zoom * size / charm.Size.Height).Pixels;
        return People.Draw(body.Width, body.Height, canvas =>
        {
            canvas.DrawBitmap(body, 0, 0, SKSamplingOptions.Default);
            // The lantern's bitmap is already at double size, so it is drawn before this; cord and
            // charm after it are placed in units of the lantern drawing.
            canvas.Scale(zoom);
            using var cord = new SKPaint
            {
                Color = new(0xFFF2C766),
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = 2,
            };
            using var hanging = SKPath.ParseSvgPathData("M114 50Q150 54 154 92");
            canvas.DrawPath(hanging, cord);
            // The turn is about the cord's lower end, so the tilted charm stays attached. Its box
            // begins 6 units above that point and covers the end of the cord.
            canvas.RotateDegrees(8, 154, 92);
            canvas.DrawBitmap(hung, SKRect.Create(154 - size / 2, 86, size, size), SKSamplingOptions.Default);
        });
    }

    /// <summary>
    /// Takes over the picture and frees it after encoding, so a caller must pass a bitmap it no
    /// longer needs.
    /// </summary>
    static byte[] Encode(SKBitmap picture)
    {
        using (picture)
        using (var file = picture.Encode(SKEncodedImageFormat.Png, 100))
            return file.ToArray();
    }
}
