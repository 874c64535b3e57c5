namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Apps of the home screen with the picture they open with, marks of the maps, frames for players' pictures.</summary>
static class AppPictures
{
    // The names by which the game asks for an app's icon, our icon, and where it leads. Who is at home there shows the way when
    // nobody else does.
    static readonly (string Name, string Icon, string? Splash, string Place, string Person)[] apps =
    [
        ("Zeredo", "shop", "Zeredo", "market", "keddo"),
        ("Chat", "chat", null, "", ""),
        ("Contacts", "card", null, "", ""),
        ("ZizarEvir", "card-story", "ZizarEvir", "dorm_night", "quorrin"),
        ("Gacha", "gacha", "Gacha", "fortune", "jaspin"),
        ("JOBS", "jobs", "JOBS", "workshop", "fenn"),
        ("Mail", "mail", null, "", ""),
        ("ZEVEVIDA", "dress-up", "ZEVEVIDA", "backstage", "pirro"),
        ("Phone", "phone", null, "", ""),
        ("Quest", "quest", "Quest", "theatre", "tavrin"),
        ("Todo", "missions", null, "", ""),
        ("RZ", "re-run", "RevaziZivaz", "fogbell", "nemmet"),
        ("GachaReproduce", "late-letters", null, "", ""),
        ("zuderirir", "video", "zuderirir", "rehearsal", "wendel"),
        ("Redido", "weekly-quest", "Redido", "quay", "grum"),
    ];

    public static IEnumerable<Recipe> All(Source source) => [.. Home(), .. Requests(source), .. Frames(source), .. Season()];

    static IEnumerable<Recipe> Home()
    {
        foreach (var (name, icon, splash, place, person) in apps)
        {
            yield return Picture.Recipe("AppIcon/icon_app_" + name, 1, [$"ui/icons/app-{icon}.svg"], () =>
                Picture.Icon("icons/app-" + icon, 192)
            );
            if (splash == null)
                continue;
            // Whoever is at home when the app opens says good-bye on its picture, so each student has one.
            var cast = Enumerable.Range(1, People.Students).Append(People.NumberOf(person));
            yield return Recipe.Bundle(
                "splash/splash_app_" + splash.ToLowerInvariant(),
                3,
                [.. new Poster(place, [.. cast]).Needs.Distinct(), $"ui/icons/app-{icon}.svg"],
                (package, _) =>
                {
                    using var drawn = People.Draw(1750, 1000, canvas => SplashGround(canvas, new(place, [])));
                    using var ground = SKImage.FromBitmap(drawn);
                    foreach (var (index, one) in cast.Index())
                    {
                        using var picture = People.Draw(1750, 1000, canvas =>
                            Splash(canvas, ground, new(place, [one]), "icons/app-" + icon)
                        );
                        package.AddPhoto($"splash_app_{splash}{(index < People.Students ? $"_{one}" : "")}", picture);
                    }
                },
                1
            );
        }
    }

    /// <summary>The icon stands large before the place it leads to, and somebody beside it.</summary>
    static void Splash(SKCanvas canvas, SKImage ground, Poster poster, string icon)
    {
        canvas.DrawImage(ground, 0, 0, new SKSamplingOptions());
        poster.Troupe(canvas, 1750, 1000, .63f);
        using var foot = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(
                new(0, 560),
                new(0, 1000),
                [new SKColor(0x001A0F38), new SKColor(0xF01A0F38)],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 560, 1750, 440, foot);
        Picture.Put(canvas, icon, 610, 510, 250);
    }

    static void SplashGround(SKCanvas canvas, Poster poster)
    {
        // Drawn tiny and stretched, the place is out of focus.
        using (var small = People.Draw(175, 100, tiny => poster.Ground(tiny, 175, 100)))
        using (var far = SKImage.FromBitmap(small))
            canvas.DrawImage(far, SKRect.Create(1750, 1000), new SKSamplingOptions(SKCubicResampler.Mitchell));
        using var veil = new SKPaint { Color = new SKColor(0x702A1E46) };
        canvas.DrawRect(0, 0, 1750, 1000, veil);
        using var glow = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                new(640, 510),
                620,
                [new SKColor(0xB0F2B65A), new SKColor(0x00C75B7A)],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 0, 1750, 1000, glow);
    }

    /// <summary>What people of the town ask for in the requests of the week.</summary>
    static IEnumerable<Recipe> Requests(Source source)
    {
        foreach (var order in source.Table("orders.tsv"))
        {
            var code = order["code"];
            var sprite = order["picture"];
            var file = sprite + ".svg";
            yield return Picture.Recipe($"WeekQuest/icon_order_{code}_L", 1, [file], () => Postcard(sprite, false));
            yield return Picture.Recipe($"WeekQuest/icon_order_sp_{code}_L", 3, [file], () => Postcard(sprite, true));
        }
    }

    static void Fill(SKCanvas canvas, string sprite, float width, float height)
    {
        var picture = Assets.Sprite(sprite)!;
        var zoom = Math.Max(width / picture.Size.Width, height / picture.Size.Height);
        picture.Draw(
            canvas,
            SKRect.Create(
                (width - picture.Size.Width * zoom) / 2,
                (height - picture.Size.Height * zoom) / 2,
                picture.Size.Width * zoom,
                picture.Size.Height * zoom
            )
        );
    }

    static SKBitmap Postcard(string sprite, bool special) => People.Draw(480, 360, canvas =>
        {
            var box = new SKRoundRect(new SKRect(8, 8, 472, 352), 16);
            using var paper = new SKPaint { IsAntialias = true, Color = special ? SKColor.Parse("#F2B65A") : Lettering.Paper };
            canvas.DrawRoundRect(box, paper);
            canvas.Save();
            canvas.ClipRoundRect(new SKRoundRect(new SKRect(20, 20, 460, 340), 8), antialias: true);
            Fill(canvas, sprite, 480, 360);
            if (special)
            {
                using var glow = new SKPaint
                {
                    BlendMode = SKBlendMode.Screen,
                    Shader = SKShader.CreateRadialGradient(
                        new(240, 20),
                        380,
                        [new SKColor(0xC0FFE9B8), new SKColor(0x00F2B65A)],
                        SKShaderTileMode.Clamp
                    ),
                };
                canvas.DrawRect(0, 0, 480, 360, glow);
            }
            canvas.Restore();
        });

    /// <summary>What is drawn round players' pictures, as large as the picture itself.</summary>
    static IEnumerable<Recipe> Frames(Source source)
    {
        foreach (var file in source.Files("frames", "*.svg").Prepend(""))
            yield return Recipe.Bundle(
                "usericon_frame/" + (file == "" ? "none" : Path.GetFileNameWithoutExtension(file)),
                3,
                file == "" ? [] : [file],
                (package, from) =>
                {
                    foreach (var (name, size) in new[] { ("frame", 128), ("frame_L", 256), ("frame_item", 192) })
                    {
                        using var frame =
                            file == "" ? People.Draw(size, size, _ => { }) : from.Drawing(file).Draw(size / 256f).Pixels;
                        package.AddTexture(name, size, size, PackageWriter.Pack(frame));
                    }
                },
                1
            );
    }

    /// <summary>What a season ticket brings, one picture each, the same in all languages.</summary>
    static IEnumerable<Recipe> Season()
    {
        string[] icons =
        [
            "items/present_box",
            "icons/ap",
            "items/notes_long",
            "icons/app-jobs",
            "items/ticket_gold",
            "icons/app-shop",
            "icons/app-video",
            "icons/app-gacha",
            "icons/app-missions",
            "items/glow_all",
            "icons/app-weekly-quest",
        ];
        for (var i = 0; i < icons.Length; i++)
        {
            var icon = icons[i];
            var colour = People.Colour(i % 7 + 1);
            foreach (
                var picture in Picture.Alike(
                    $"Vip/SpecialGift/VIP_BenefitDetails_{i + 1:000}",
                    1,
                    [Picture.FileOf(icon)],
                    () => People.Draw(640, 200, canvas =>
                        {
                            using var ground = new SKPaint
                            {
                                IsAntialias = true,
                                Shader = SKShader.CreateLinearGradient(
                                    new(0, 0),
                                    new(640, 200),
                                    [SKColor.Parse("#4A2C6B"), colour, SKColor.Parse("#2A1E46")],
                                    SKShaderTileMode.Clamp
                                ),
                            };
                            canvas.DrawRoundRect(0, 0, 640, 200, 16, 16, ground);
                            using var glow = new SKPaint
                            {
                                BlendMode = SKBlendMode.Screen,
                                Shader = SKShader.CreateRadialGradient(
                                    new(320, 100),
                                    240,
                                    [new SKColor(0xA0FFE9B8), new SKColor(0x00F2B65A)],
                                    SKShaderTileMode.Clamp
                                ),
                            };
                            canvas.DrawRect(0, 0, 640, 200, glow);
                            using var faint = new SKPaint { Color = SKColors.White.WithAlpha(110) };
                            Picture.Put(canvas, icon, 150, 112, 90, faint);
                            Picture.Put(canvas, icon, 490, 112, 90, faint);
                            Picture.Put(canvas, icon, 320, 100, 150);
                        }),
                    colour.ToString()
                )
            )
                yield return picture;
        }
    }
}
