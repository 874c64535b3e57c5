namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Downloadable packages other than cards, named as the game asks for them.</summary>
static class BundleRecipes
{
    public static IEnumerable<Recipe> All(Source source) =>
        [.. Sounds(source), .. Characters(source), .. Places(source), .. Icons(source)];

    static IEnumerable<Recipe> Sounds(Source source)
    {
        Recipe Sound(string bundle, string id, string file) =>
            Recipe.Bundle($"sound/{bundle}/{id.ToLowerInvariant()}", 1, [file], (package, from) =>
                package.AddSound(id, from, file)
            );

        foreach (var music in source.Table("music/ids.tsv"))
        foreach (var id in music["ids"].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            yield return Sound("bgm", id, $"music/{music["music"]}.ogg");
        foreach (var file in source.Files("music", "*.ogg"))
            yield return Sound("bgm", Path.GetFileNameWithoutExtension(file), file);
        // The game has its common sounds from the start.
        foreach (
            var file in source.Files("sound/se").Where(file => !file.Contains("/common")).Concat(source.Files("sound/story"))
        )
            yield return Sound("se", Path.GetFileNameWithoutExtension(file), file);
        foreach (var (id, file) in BattleVoices.All())
            yield return Sound("voice", id, file);
        foreach (var line in Voices.Read(source))
            yield return Sound("voice", line.Id, line.File);
        foreach (var (id, file) in Voices.BeforeDuels().Concat(Voices.OfNewCards()))
            yield return Sound("voice", id, file);
        // The stamp on an emptied drawer.
        yield return Sound("se", "adv_se_0041", "sound/story/stage_bell.ogg");
        // The sample of the volume settings.
        yield return Sound("voice", "VO002_home008_01", "sound/voice/keddo/happy_short.ogg");
        foreach (var file in Voices.AllInStories(source))
            yield return Sound("voice", Voices.IdOf(file), file);
    }

    static IEnumerable<Recipe> Characters(Source source)
    {
        foreach (var person in People.Costumes.GroupBy(c => c.Number))
        {
            string[] needs =
            [
                .. person.Select(c => c.Source + ".svg"),
                "portraits/pivots.json",
                "outfits/pivots.json",
                "portraits/motions.xml",
            ];
            yield return Recipe.Bundle($"emote/chara{person.Key:000}", 4, needs, (package, from) =>
            {
                foreach (var (number, costume, drawing) in person)
                    PortraitRecipes.Person(package, from, drawing, $"ch{number:000}{costume:0000}");
            });
        }
    }

    static IEnumerable<Recipe> Places(Source source)
    {
        foreach (var place in Place.All(source))
        {
            var name = place.Name;
            yield return Bundle("collection", 1, (package, _) => AddPhoto(package, name));
            yield return Bundle("adv", 3, (package, from) =>
            {
                AddPhoto(package, name);
                Story.StoryRecipes.AddPlanes(package, name, place.Drawing(from));
            });
            yield return Bundle("zevevida", 1, (package, _) =>
            {
                using var small = People.Draw(420, 240, canvas => Whole(name).Draw(canvas, SKRect.Create(420, 240)));
                package.AddPhoto(name, small);
            });

            Recipe Bundle(string user, int version, Action<PackageWriter, Source> fill) =>
                Recipe.Bundle($"{user}/bg/{name}", version, [place.File], fill, 1) with
                {
                    Facts = place.Facts,
                };
        }
    }

    static IEnumerable<Recipe> Icons(Source source)
    {
        foreach (var card in CardRecipes.Read(source))
        {
            string[] needs = [CardRecipes.Table, card.Person + ".svg", "portraits/motions.xml"];
            var number = People.NumberOf(card.Who);
            // Everybody has the plainest icons; the others show where their card was taken, as faces alone would look the same.
            var isPlain = card.Rarity == "n";
            yield return Recipe.Bundle(
                "usericon/" + card.Id,
                4,
                isPlain ? needs : [.. needs, card.Place + ".svg"],
                (package, _) =>
                {
                    foreach (var (name, size) in new[] { ("icon", 128), ("iconL", 256) })
                    {
                        using var face = People.Face(
                            number,
                            size,
                            card.Face,
                            card.Person,
                            isPlain ? null : canvas => IconPlace(canvas, card, size),
                            card.IsTurned
                        );
                        package.AddTexture(name, size, size, PackageWriter.Pack(face));
                    }
                },
                1
            );
            yield return CutIn(card, needs);
        }
        foreach (var file in source.Files("memory", "*.svg"))
        {
            var id = Path.GetFileNameWithoutExtension(file);
            yield return Recipe.Bundle(
                "battle/cutin/card/" + id,
                1,
                [file],
                (package, _) =>
                {
                    // A band across the upper middle of the memory's picture.
                    using var strip = People.Draw(1334, 420, canvas =>
                        Assets.Sprite("memory/" + id)!.Draw(canvas, SKRect.Create(0, -620, 1334, 1779))
                    );
                    package.AddPhoto($"Cutin_{id}_0", strip);
                },
                1
            );
        }
        for (var i = 1; i <= People.Names.Length; i++)
        {
            var number = i;
            yield return Recipe.Bundle(
                $"battle/cutin/chara/{number:000}",
                1,
                [$"portraits/{People.Names[number - 1]}.svg", "portraits/motions.xml"],
                (package, _) =>
                {
                    using var strip = People.Draw(1334, 420, canvas =>
                    {
                        using var back = new SKPaint
                        {
                            Shader = SKShader.CreateLinearGradient(
                                new(0, 0),
                                new(1334, 0),
                                [new SKColor(0x001A0F38), People.Colour(number), new SKColor(0x001A0F38)],
                                SKShaderTileMode.Clamp
                            ),
                        };
                        canvas.DrawRect(0, 0, 1334, 420, back);
                        People.Draw(canvas, "portraits/" + People.Names[number - 1], "proud", new(667, 400), 1.2f);
                    });
                    package.AddTexture($"Cutin_Ch{number:000}", strip.Width, strip.Height, PackageWriter.Pack(strip));
                },
                1
            );
        }
    }

    static void IconPlace(SKCanvas canvas, CardRecipes.Card card, int size)
    {
        var place = Assets.Sprite(card.Place)!;
        float zoom = size / place.Size.Height,
            left = Math.Clamp(size / 2f - card.X * zoom, size - place.Size.Width * zoom, 0);
        place.Draw(canvas, SKRect.Create(left, 0, place.Size.Width * zoom, size));
    }

    const int StripWidth = 1334,
        StripHeight = 420;

    /// <summary>
    /// The wide strip of a card that flashes up in a duel, and the same place without the person: there a living one stands
    /// before it, whose name is given.
    /// </summary>
    static Recipe CutIn(CardRecipes.Card card, string[] needs) =>
        Recipe.Bundle(
            "battle/cutin/card/" + card.Id,
            6,
            [.. needs, CardRecipes.AwakenedTable, .. card.Drawings],
            (package, _) =>
            {
                for (var print = 0; print < 2; print++)
                {
                    var shown = card.On(print);
                    using var strip = People.Draw(StripWidth, StripHeight, canvas =>
                    {
                        StripPlace(canvas, shown);
                        // From the waist up, hair and all.
                        People.Draw(canvas, shown.Person, shown.Face, new(StripWidth * .62f, 196), .5f);
                    });
                    using var place = People.Draw(StripWidth, StripHeight, canvas => StripPlace(canvas, shown));
                    var costume = shown.Person.StartsWith("outfits/") ? 2 : 1;
                    AddCutIn(package, card.Id, print, strip, place, $"ch{People.NumberOf(card.Who):000}{costume:0000}");
                }
            },
            1
        );

    /// <param name="person">Who acts before the place in a duel: the character, then the costume.</param>
    public static void AddCutIn(PackageWriter package, string card, int print, SKBitmap strip, SKBitmap place, string person)
    {
        var name = $"Cutin_{card}_{print}";
        package.AddPhoto(name, strip);
        package.AddPhoto(name + "_place", place);
        package.Add(name + "_person", person);
    }

    static void StripPlace(SKCanvas canvas, CardRecipes.Card card)
    {
        var place = Assets.Sprite(card.Place)!;
        float zoom = StripWidth / place.Size.Width * 1.05f,
            width = place.Size.Width * zoom,
            height = place.Size.Height * zoom;
        place.Draw(canvas, SKRect.Create((StripWidth - width) / 2, (StripHeight - height) * .6f, width, height));
        using var wash = new SKPaint { BlendMode = SKBlendMode.SoftLight, Color = card.Tint.WithAlpha(190) };
        canvas.DrawRect(0, 0, StripWidth, StripHeight, wash);
    }

    static void AddPhoto(PackageWriter package, string place)
    {
        using var picture = People.DrawEmpty(1750, 1000, canvas => Whole(place).Draw(canvas, SKRect.Create(1750, 1000)));
        package.AddPhoto(place, picture);
    }

    static Sprite Whole(string place) => Assets.Sprite("backgrounds/" + place)!;
}
