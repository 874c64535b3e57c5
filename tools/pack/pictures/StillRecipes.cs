namespace Pack;

using System.Text;
using System.Text.Json;
using Engine;

/// <summary>The large pictures of cards: a person who lives before a place that drifts.</summary>
static class StillRecipes
{
    public static IEnumerable<Recipe> All(Source source)
    {
        // Only rare cards have both; others get their first when a story shows it.
        var inStories = Story.Scripts.All(source).SelectMany(script => script.Stills).ToHashSet();
        foreach (var card in CardRecipes.Read(source))
            for (
                var print = 0;
                print
                    < (
                        CardRecipes.IsGreat(card) ? 2
                        : inStories.Contains(card.Id) ? 1
                        : 0
                    );
                print++
            )
            {
                var scene = new CardScene(card.On(print));
                var head = $"still_{card.Id}_{print}";
                yield return Recipe.Bundle(
                    $"still/{card.Id}_{print}",
                    8,
                    [
                        CardRecipes.Table,
                        CardRecipes.AwakenedTable,
                        .. scene.Card.Drawings,
                        "portraits/pivots.json",
                        "outfits/pivots.json",
                        "portraits/motions.xml",
                    ],
                    (package, from) => Add(package, from, head, scene),
                    1
                );
            }
    }

    static void Add(PackageWriter package, Source source, string head, CardScene scene)
    {
        var card = scene.Card;
        PortraitRecipes.Person(package, source, card.Person, head + "_person");
        var (x, y, scale) = scene.Person;
        Skeleton(
            package,
            head + "_chara_SkeletonData",
            new
            {
                size = new[] { CardScene.Width, CardScene.Height },
                person = head + "_person",
                place = new[] { x, y, scale },
                clips = new
                {
                    wait01 = new
                    {
                        length = 4,
                        face = "smile",
                        motion = "待機ループ04",
                    },
                    action_A = new
                    {
                        length = 2.2,
                        face = scene.GestureFace,
                        motion = scene.Gesture,
                    },
                    action_B = new
                    {
                        length = 2.2,
                        face = "laugh",
                        motion = card.Motion == "bow" ? "nod" : "bow",
                    },
                    lip = new { length = 1, speaks = true },
                },
            }
        );
        var air = scene.MakeAir(head + "_air", isOnCard: false);
        object[] layers =
        [
            new
            {
                sprite = head + "_place",
                drift = new[] { 10, 4 },
                seconds = 16,
            },
            .. air?.Layers.Select(layer => new
            {
                sprite = layer.Sprite.Name,
                motion = layer.Motion.ToString(),
                place = new[] { layer.Place.X, layer.Place.Y },
                scale = layer.Scale,
                drift = new[] { layer.Drift.X, layer.Drift.Y },
                seconds = layer.Seconds,
                start = layer.Start,
                glow = layer.Glow,
            })
                ?? [],
        ];
        // The card itself shows the small one.
        foreach (var (size, shown) in new[] { ("BGL", layers), ("BGS", card.Air == Air.None ? layers[..1] : layers) })
            Skeleton(
                package,
                $"{head}_{size}_SkeletonData",
                new
                {
                    size = new[] { CardScene.Width, CardScene.Height },
                    layers = shown,
                    clips = new { wait01 = new { length = 16 } },
                }
            );
        using var still = People.Draw(CardScene.Width, CardScene.Height, canvas =>
        {
            scene.DrawPlace(canvas);
            scene.DrawAir(canvas);
        });
        package.AddPhoto(head + "_BGL_image", still);
        var placeImage = head + "_BGL_image";
        if (air != null)
        {
            if (card.Air != Air.None)
            {
                placeImage = head + "_place_image";
                using var place = People.DrawEmpty(CardScene.Width, CardScene.Height, scene.DrawPlace);
                package.AddPhoto(placeImage, place);
            }
            package.AddPhoto(head + "_air_image", air.Sheet);
            foreach (var sprite in air.Sprites)
                package.AddSprite(sprite.Name, head + "_air_image", sprite.Source, sprite.Size, sprite.Box, default);
        }
        // A little larger than the frame, so that its edge stays out of sight while it drifts.
        package.AddSprite(
            head + "_place",
            placeImage,
            new(0, 0, CardScene.Width, CardScene.Height),
            new(CardScene.Width, CardScene.Height),
            new(-30, -17, CardScene.Width + 30, CardScene.Height + 17),
            default
        );
        using var person = People.Draw(CardScene.Width, CardScene.Height, scene.DrawPerson);
        package.AddTexture(head + "_chara_image", CardScene.Width, CardScene.Height, PackageWriter.Pack(person));
    }

    public static void Skeleton(PackageWriter package, string name, object data) =>
        package.Add(name, AssetKind.Skeleton, Encoding.UTF8.GetBytes(JsonSerializer.Serialize(data)));
}
