/*
 * Lists the recipes for the stamp cards and post box: one package of fixed parts built by Fill,
 * and the pictures named by the login bonuses in the server table. PicturesOf turns one bonus into
 * recipes for its background, its title in each language and, where named, a pattern and day
 * fields. The list is put together at once, including the poster lookups, while the drawing waits
 * in callbacks.
 */
namespace Pack;

using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Pack.Tables;
using SkiaSharp;

/// <summary>The stamp cards and the post box: their own pictures, and those that each login bonus names.</summary>
static class RewardRecipes
{
    const string Backdrop = "rewards/paper/backdrop.svg",
        Flourish = "rewards/paper/logo-flourish.svg";

    public static IEnumerable<Recipe> All(Source source)
    {
        var poster = source.Posters.Of;
        // Several bonuses may name the same picture; of recipes with the same file the first is
        // kept, so bonuses sharing a name must mean the same picture.
        return
        [
            Recipe.Package("rewards", 2, source.Files("rewards"), Fill),
            .. source
                .Node("tables/server/login_bonus.json")
                .AsArray()
                .SelectMany(bonus => PicturesOf(source, bonus!, poster))
                .DistinctBy(recipe => recipe.File),
        ];
    }

    static void Fill(PackageWriter package, Source source)
    {
        using var slices = source.Json("rewards/parts.json");
        // The post box lies in a subfolder and is saved in parts below, so only drawings directly
        // in the folder are taken.
        string[] parts = [.. source.Files("rewards", "*.svg").Where(file => Path.GetDirectoryName(file) == "rewards")];
        // Cloth that only rushes past need not be sharp.
        var isCloth = parts.ToLookup(file => file.Contains("sweep") || file.Contains("curtain"));
        UiRecipes.Pictures(package, source, "rewards", [.. isCloth[false]], 2, slices.RootElement);
        UiRecipes.Pictures(package, source, "rewards/cloth", [.. isCloth[true]], 1, slices.RootElement);
        var box = source.Drawing("rewards/post/post-box.svg");
        // Box and letters come from one drawing but become separate sprites, so the letters can be
        // shown or moved without the box.
        Atlas.SaveParts(package, "rewards/post", 1.5f, [("box", box.Without("letters")), ("letters", box.Only("letters"))]);
    }

    static IEnumerable<Recipe> PicturesOf(Source source, JsonNode bonus, Func<string, Poster> poster)
    {
        // Background and title are expected on every bonus. The three images below are optional,
        // and a missing or null one adds no recipe.
        List<Recipe> recipes =
        [
            .. Background(source, (string)bonus["background_image"]!, poster),
            .. Logos(source, (string)bonus["title_image"]!, bonus["title"].Deserialize<Words>(Design.Json)!),
        ];
        if ((string?)bonus["background_pattern_image"] is { } pattern)
        {
            // The pattern takes its colour from the first of the poster's cast, wrapped into 1 to
            // 7: person 7 gives 7, person 8 gives 1 again. The colour is passed on as text too,
            // since the star's file says nothing of it.
            var colour = People.Colour((poster(pattern).Cast[0] - 1) % 7 + 1);
            recipes.AddRange(
                Picture.Alike(
                    "LoginBonus/PatternBG/" + pattern,
                    1,
                    ["ui/icons/star-on.svg"],
                    () => Picture.Pattern(256, colour),
                    colour.ToString()
                )
            );
        }
        if ((string?)bonus["icon_outline_image"] is { } plain)
            recipes.Add(FestivePictures.Copy(source, "LoginBonus/IconBG/" + plain, "rewards/paper/day-field.svg"));
        if ((string?)bonus["rich_icon_outline_image"] is { } rich)
            recipes.Add(FestivePictures.Copy(source, "LoginBonus/IconBG_Rich/" + rich, "rewards/paper/day-field-rich.svg"));
        return recipes;
    }

    /// <summary>The weekly card has a backdrop of its own; the others have their poster's place, soft and dim.</summary>
    static IEnumerable<Recipe> Background(Source source, string name, Func<string, Poster> poster)
    {
        var path = "LoginBonus/BG/" + name;
        // This name returns before any poster is looked up, so it needs none.
        if (name == "normal")
            return Picture.Alike(path, 2, [Backdrop], () =>
                People.Draw(1750, 750, canvas => Put(canvas, source, Backdrop, 0, -125))
            );
        var place = poster(name).Place;
        return Picture.Alike(path, 2, poster(name).Needs, () => People.Draw(700, 300, canvas =>
                {
                    using var soft = new SKPaint
                    {
                        ImageFilter = SKImageFilter.CreateBlur(2, 2, SKShaderTileMode.Clamp),
                        ColorFilter = SKColorFilter.CreateBlendMode(SKColor.Parse("#B4A8CC"), SKBlendMode.Modulate),
                    };
                    canvas.Clear(SKColor.Parse("#2A1E46"));
                    // Blur and tint belong to the layer and take effect on Restore. Modulate
                    // multiplies the channels by about .71, .66 and .80, so the place can only get
                    // darker, with a violet cast.
                    canvas.SaveLayer(soft);
                    // The place is 400 high on a canvas of 300, so 50 rows are lost at the top and
                    // 50 at the bottom.
                    Assets.Sprite("backgrounds/" + place)!.Draw(canvas, SKRect.Create(0, -50, 700, 400), null);
                    canvas.Restore();
                }), place);
    }

    static IEnumerable<Recipe> Logos(Source source, string name, Words title) =>
        Language.All.Select(language =>
            Picture.Recipe($"LoginBonus/Logo/{name}_{language.Name}", 6, [Flourish], () => People.Draw(840, 225, canvas =>
                    {
                        // The flourish is drawn at 1.5 by Put itself, so it goes before the canvas
                        // is scaled, or it would be enlarged twice. The lettering after it works
                        // on 560 by 150 units, with 280 as the middle.
                        Put(canvas, source, Flourish, 0, 0, 1.5f);
                        canvas.Scale(1.5f);
                        using var rim = new SKPaint
                        {
                            ImageFilter = SKImageFilter.CreateDilate(3, 3),
                            ColorFilter = SKColorFilter.CreateBlendMode(SKColor.Parse("#2A1E46"), SKBlendMode.SrcIn),
                        };
                        // The title is written twice: first into a layer that is thickened and
                        // turned plum, then in gold on top. In the other order the rim would cover
                        // the letters.
                        canvas.SaveLayer(rim);
                        Write();
                        canvas.Restore();
                        Write();

                        void Write() =>
                            Lettering.Lines(
                                canvas,
                                title.In(language),
                                language,
                                280,
                                50,
                                54,
                                540,
                                1,
                                Lettering.Gold,
                                800,
                                SKTextAlign.Center
                            );
                    }), title.In(language))
        );

    static void Put(SKCanvas canvas, Source source, string file, float x, float y, float scale = 1)
    {
        var drawing = source.Drawing(file).Draw(scale);
        // The drawn pixels carry an offset of their own, which is added so that they land where
        // the drawing has them; x and y are in canvas units and are not multiplied by the scale.
        canvas.DrawBitmap(drawing.Pixels, drawing.X + x, drawing.Y + y, SKSamplingOptions.Default);
    }
}
