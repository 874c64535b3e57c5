/*
 * Lists the recipes for the stories package, the card and memory pictures, the birthday bonus
 * pictures and the birthday icon. All is an iterator, so the card list and folders are read as a
 * caller enumerates it, while drawing waits in the callbacks handed to each recipe. Fill builds
 * the package: small parts share the sprites made by UiRecipes.Pictures, and large pictures go
 * through Save into an atlas of their own. StoryPicture wraps a 960 by 540 drawing, from Portrait
 * or from a memory, as a bundle. A file that a callback draws from has to be named in the list
 * beside it as well.
 */
namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The pictures of the stories, birthday and video apps.</summary>
static class LibraryRecipes
{
    const string Slices = "stories/parts.json";

    public static IEnumerable<Recipe> All(Source source)
    {
        // The three backdrops lie outside the stories folder but are drawn in Fill, so they are
        // added to the folder's files by hand.
        string[] needs = [.. source.Files("stories"), "backgrounds/study.svg", "backgrounds/theatre.svg", "backgrounds/cafe.svg"];
        yield return Recipe.Package("stories", 1, needs, Fill);
        foreach (var card in CardRecipes.Read(source))
            yield return StoryPicture(
                card.Id,
                ["cards/people.tsv", card.Person + ".svg", card.Place + ".svg", "portraits/motions.xml"],
                () => Portrait(card, card.Face, .5f)
            );
        foreach (var file in source.Files("memory", "*.svg"))
        {
            var id = Path.GetFileNameWithoutExtension(file);
            // The memory is laid out 960 by 1280 and pushed up by its top, so the canvas shows 540
            // of its rows: 400 to 940 as a rule, 320 to 860 for the two exceptions. A top above
            // 740 would leave an empty strip at the bottom.
            yield return StoryPicture(id, [file], () =>
                People.Draw(960, 540, canvas =>
                    Assets.Sprite("memory/" + id)!.Draw(canvas, SKRect.Create(0, -TopOfMemory(id), 960, 1280))
                )
            );
        }
        foreach (var (number, name) in new[] { (1, "letters"), (2, "growth") })
        {
            var file = $"stories/birthday/bonus-{name}.svg";
            foreach (
                var recipe in Picture.Alike($"UserBirthdayEvent/BonusInfo_birthday_{number}", 1, [file], () =>
                    source.Drawing(file).Draw(1).Pixels
                )
            )
                yield return recipe;
        }
        const string icon = "stories/birthday/birthday-icon.svg";
        yield return Picture.Recipe("AppIcon/Event/birthday", 2, [icon], () => source.Drawing(icon).Draw(1).Pixels);
    }

    /// <summary>Where the part of a memory begins that its story shows: around the middle, or higher where that would cut heads off.</summary>
    static float TopOfMemory(string id) => id is "opening_night" or "seven_suspects" ? 320 : 400;

    static Recipe StoryPicture(string card, string[] needs, Func<SKBitmap> draw) =>
        Recipe.Bundle(
            "cardstory/cardstory_" + card,
            2,
            needs,
            (package, _) =>
            {
                // The callback owns the fresh bitmap and frees it once the photo has been added,
                // so draw must return a new one on each call.
                using var picture = draw();
                package.AddPhoto("CardStory_" + card, picture);
            },
            1
        );

    /// <summary>The card's person from the chest up, at a share of the width.</summary>
    public static SKBitmap Portrait(CardRecipes.Card card, string face, float across) => People.Draw(960, 540, canvas =>
        {
            Assets.Sprite(card.Place)!.Draw(canvas, SKRect.Create(960, 549));
            // The tint is laid on after the place and before the person, so it colours the
            // surroundings and leaves skin and clothes as drawn.
            using var wash = new SKPaint { BlendMode = SKBlendMode.SoftLight, Color = card.Tint.WithAlpha(150) };
            canvas.DrawRect(0, 0, 960, 540, wash);
            People.Draw(canvas, card.Person, face, new(960 * across, 540 * .62f), 540 / 720f);
        });

    static void Fill(PackageWriter package, Source source)
    {
        // RootElement is a view into this document, which therefore has to stay open until
        // Pictures has finished.
        using var slices = source.Json(Slices);
        UiRecipes.Pictures(package, source, "stories", source.Files("stories/parts", "*.svg"), 2, slices.RootElement);
        // The scale given to Save must equal the one the pixels were drawn at, since Save divides
        // by it to get back the size in drawing units.
        Save(package, "placeholder", .5f, source.Drawing("stories/placeholder.svg").Draw(.5f).Pixels);
        Save(package, "study", .25f, Backdrop(source.Drawing("backgrounds/study.svg"), .25f, 2.4f, 170));
        Save(package, "theatre", .25f, Backdrop(source.Drawing("backgrounds/theatre.svg"), .25f, 2.4f, 190));
        Save(package, "cafe", .75f, Backdrop(source.Drawing("backgrounds/cafe.svg"), .75f, 1.6f, 90));
        Save(package, "cake", 1.5f, source.Drawing("stories/birthday/cake.svg").Without("flames").Draw(1.5f).Pixels);
        Save(package, "table", 1, source.Drawing("stories/birthday/tea-table.svg").Draw(1).Pixels);
        Save(package, "bunting", 1, source.Drawing("stories/birthday/bunting.svg").Draw(1).Pixels);
    }

    /// <summary>Large pictures have a texture each, so that an app loads only its own.</summary>
    static void Save(PackageWriter package, string name, float scale, SKBitmap pixels)
    {
        var atlas = new Atlas("stories/large-" + name);
        // A sprite keeps its nominal size however coarse its pixels are. The study is 437 by 187
        // pixels at a scale of .25, which gives 1748 by 748 units; the lost two units come from
        // rounding down in Backdrop.
        var size = new SKSize(pixels.Width / scale, pixels.Height / scale);
        atlas.Add("stories/" + name, new(pixels, 0, 0), size, SKRect.Create(size), default);
        atlas.Save(package);
    }

    /// <summary>A place out of focus and in the dusk.</summary>
    static SKBitmap Backdrop(Svg place, float scale, float blur, byte dusk)
    {
        using var sharp = place.Draw(scale).Pixels;
        // The blur counts in output pixels, so 2.4 at a scale of .25 spreads over about 9.6
        // drawing units. Clamp repeats the border pixels, which keeps the edges from fading into
        // transparency.
        using var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp) };
        return People.Draw((int)(1750 * scale), (int)(750 * scale), canvas =>
        {
            // Moving the place up by 100 drawing units crops its top; the shift is scaled because
            // the bitmap already is.
            canvas.DrawBitmap(sharp, 0, -100 * scale, SKSamplingOptions.Default, soft);
            canvas.DrawColor(new SKColor(0x23, 0x16, 0x42, dusk), SKBlendMode.SrcOver);
        });
    }
}
