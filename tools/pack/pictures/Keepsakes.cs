namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>What rare cards bring besides themselves: wallpapers for the wardrobe.</summary>
static class Keepsakes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var card in CardRecipes.Read(source).Where(card => card.Rarity is "sr" or "ssr" or "ur"))
        {
            string[] needs = [CardRecipes.Table, CardRecipes.AwakenedTable, .. card.Drawings, "portraits/motions.xml"];
            if (CardRecipes.IsGreat(card))
            {
                for (var print = 0; print < 2; print++)
                {
                    var scene = new CardScene(card.On(print));
                    var icon = $"icon_bg_movie_still_{card.Id}_{print}";
                    yield return Recipe.Bundle(
                        "zevevida/still/" + icon,
                        4,
                        needs,
                        (package, _) => AddTile(package, icon, scene),
                        1
                    );
                }
                continue;
            }
            var name = "still_" + card.Id;
            yield return Recipe.Bundle(
                "collection/bg/" + name,
                1,
                needs,
                (package, _) => Add(package, name, card, 1750, 1000, card.Face),
                1
            );
            yield return Recipe.Bundle(
                "zevevida/bg/" + name,
                1,
                needs,
                (package, _) => Add(package, name, card, 420, 240, card.Face),
                1
            );
        }
    }

    static void Add(PackageWriter package, string name, CardRecipes.Card card, int width, int height, string face)
    {
        using var picture = Draw(card, width, height, face);
        package.AddPhoto(name, picture);
    }

    static void AddTile(PackageWriter package, string name, CardScene scene)
    {
        using var picture = People.Draw(420, 240, canvas =>
        {
            canvas.Scale(420f / CardScene.Width, 240f / CardScene.Height);
            scene.DrawPlace(canvas);
            scene.DrawAir(canvas);
            scene.DrawPerson(canvas);
        });
        package.AddPhoto(name, picture);
    }

    static SKBitmap Draw(CardRecipes.Card card, int width, int height, string face) => People.Draw(width, height, canvas =>
        {
            Assets.Sprite(card.Place)!.Draw(canvas, SKRect.Create(width, height));
            using var wash = new SKPaint { BlendMode = SKBlendMode.SoftLight, Color = card.Tint.WithAlpha(150) };
            canvas.DrawRect(0, 0, width, height, wash);
            People.Draw(canvas, card.Person, face, new(width * .5f, height * .43f), height / 870f);
        });
}
