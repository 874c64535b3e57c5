/*
 * Gathers into one list the recipes for item icons, shop scenes, stamps, photos and portraits, and
 * appends the app and poster pictures that other classes list. A recipe pairs an output path with
 * the source files it needs and a lambda that draws it, so listing is kept apart from drawing.
 * Items takes its work from folders and a table, while Faces counts through People.Names and
 * People.Costumes and sends its larger figures through Portrait.
 */
namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Single pictures of the content server.</summary>
static class PictureRecipes
{
    /// <summary>
    /// The spreads run each iterator to its end before All returns, so an exception thrown while
    /// listing surfaces in this call.
    /// </summary>
    public static IEnumerable<Recipe> All(Source source) =>
        [.. Items(source), .. Faces(), .. AppPictures.All(source), .. PosterPictures.All(source)];

    static IEnumerable<Recipe> Items(Source source)
    {
        // Drawings serve their own code; the list adds codes that borrow another drawing, and never repeats one.
        var codes = source
            .Files("items/icons")
            .Select(file => Path.GetFileNameWithoutExtension(file))
            .Select(name => (Code: name, Sprite: "items/" + name))
            .Concat(source.Table("items/codes.tsv").Select(row => (Code: row["code"], Sprite: row["sprite"])));
        foreach (var (code, sprite) in codes)
        {
            // A sprite from the table must carry its folder, as in items/name, because only names
            // taken from files get that prefix above.
            var file = Picture.FileOf(sprite);
            yield return Picture.Recipe("IconItem/icon_item_" + code, 1, [file], () => Picture.Icon(sprite, 192));
            yield return Picture.Recipe($"IconItem/icon_item_{code}_1", 1, [file], () => Picture.Icon(sprite, 192, 3));
            yield return Picture.Recipe("IconItemH/icon_item_H_" + code, 1, [file], () => Picture.Icon(sprite, 72));
        }
        // Numbers follow the order in which source.Files returns the scenes, from icon_shop_01 on;
        // a file added in between shifts those after it.
        var shop = 0;
        foreach (var file in source.Files("items/jobs"))
        {
            var name = "items/jobs/" + Path.GetFileNameWithoutExtension(file);
            yield return Picture.Recipe($"IconShop/icon_shop_{++shop:00}", 1, [file], () =>
                People.Draw(400, 300, canvas => Assets.Sprite(name)!.Draw(canvas, SKRect.Create(400, 300)))
            );
        }
        foreach (var file in source.Files("items/stamps"))
        {
            var id = Path.GetFileNameWithoutExtension(file);
            yield return Picture.Recipe("Stamp/" + id, 1, [file], () => Picture.Icon("items/stamps/" + id, 320));
        }
        foreach (var file in source.Files("items/photos"))
        {
            var id = Path.GetFileNameWithoutExtension(file);
            yield return Picture.Recipe("Photo/" + id, 1, [file], () =>
                People.Draw(800, 600, canvas => Assets.Sprite("items/photos/" + id)!.Draw(canvas, SKRect.Create(800, 600)))
            );
        }
    }

    static IEnumerable<Recipe> Faces()
    {
        for (var i = 1; i <= People.Names.Length; i++)
        {
            // A for loop has one variable for all its turns, so the lambdas need this copy; with i
            // they would see its value after the last turn.
            var number = i;
            var name = People.Names[i - 1];
            string[] needs = [$"portraits/{name}.svg", "portraits/motions.xml"];
            yield return Picture.Recipe($"CharaIcon/icon_chara_ch{number:000}", 3, needs, () => People.Face(number, 288));
            yield return Picture.Recipe($"LittleCharaIcon/icon_chara_little_ch{number:000}", 3, needs, () =>
                People.Face(number, 160, "neutral")
            );
            yield return Picture.Recipe($"Touch/icon_chara/icon_chara_m_ch{number:000}", 2, needs, () =>
                People.Face(number, 160, "laugh")
            );
            yield return Picture.Recipe($"Touch/icon_chara/icon_chara_m2_ch{number:000}", 2, needs, () =>
                People.Face(number, 160, "proud")
            );
            yield return Picture.Recipe($"Zevevida/Profile/profile_ch{number:000}_1", 2, needs, () =>
                Portrait("portraits/" + name, 700, 700, 1.45f, 560, without: "arm_")
            );
            yield return Picture.Recipe($"Zevevida/Profile/profile_ch{number:000}_2", 1, needs, () =>
                Portrait("portraits/" + name, 700, 900, .74f, 300)
            );
        }
        // Person 3 in costume 2 becomes ch003/icon_costume_ch0030002: three digits, then four,
        // with nothing between them.
        foreach (var (number, costume, drawing) in People.Costumes)
            yield return Picture.Recipe(
                $"Zevevida/Costume/ch{number:000}/icon_costume_ch{number:000}{costume:0000}",
                1,
                [drawing + ".svg", "portraits/motions.xml"],
                () => Portrait(drawing, 240, 320, .27f, 108)
            );
        // The needed file is spelled out by hand, with ui/ and .svg, so it has to change together
        // with the sprite's name.
        yield return Picture.Recipe("LittleCharaIcon/icon_chara_little_group", 1, ["ui/icons/app-friends.svg"], () =>
            Picture.Icon("icons/app-friends", 96)
        );
        yield return Picture.Recipe("LittleCharaIcon/icon_chara_little_other", 1, ["ui/icons/app-mail.svg"], () =>
            Picture.Icon("icons/app-mail", 96)
        );
    }

    /// <summary>
    /// The outer Draw makes the bitmap, the inner one sets the figure on its canvas at half the
    /// width, 350 for a width of 700, and at the height given by head.
    /// </summary>
    static SKBitmap Portrait(string drawing, int width, int height, float scale, float head, string? without = null) =>
        People.Draw(width, height, canvas => People.Draw(canvas, drawing, "smile", new(width / 2f, head), scale, without));
}
