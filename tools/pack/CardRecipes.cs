namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Cards: a person posed in a place, lit by rarity, or a memory picture; each in two prints and four sizes.</summary>
static class CardRecipes
{
    public const int Width = 900,
        Height = 1200;

    /// <summary>One line of the table of people on cards.</summary>
    internal sealed record Card(
        string Id,
        string Person,
        string Place,
        float X,
        float Zoom,
        string Face,
        string Motion,
        float Time,
        float Turn,
        float Height,
        float Side,
        SKColor Tint
    )
    {
        public string Rarity => Id[(Id.LastIndexOf('_') + 1)..];
        public string Who => Id[..Id.LastIndexOf('_')];

        /// <summary>On the second print everybody is happier.</summary>
        public string FaceOn(int print) =>
            print == 0 ? Face
            : Face is "laugh" or "closed" ? "smile"
            : "laugh";

        /// <summary>Whether the person looks the other way than in the source.</summary>
        public bool IsTurned(int print) => Rarity == "r" != (print == 1);
    }

    public static Card[] Read(Source source) =>
        [
            .. source
                .Table("cards/people.tsv")
                .Select(r => new Card(
                    r["id"],
                    r["person"],
                    r["place"],
                    r.Number("x"),
                    r.Number("zoom"),
                    r["face"],
                    r["motion"],
                    r.Number("time"),
                    r.Number("turn"),
                    r.Number("height"),
                    r.Number("side"),
                    SKColor.Parse(r["tint"])
                )),
        ];

    /// <summary>Cards of the two highest rarities move, and bring films.</summary>
    public static bool IsGreat(Card card) => card.Rarity is "ssr" or "ur";

    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var card in Read(source))
        {
            string[] needs =
            [
                "cards/people.tsv",
                card.Person + ".svg",
                card.Place + ".svg",
                "portraits/motions.xml",
                "ui/icons/emblem-crown.svg",
            ];
            yield return Recipe.Bundle(
                "card/" + card.Id,
                7,
                needs,
                (package, _) => Print(package, card.Id, print => Draw(card, print), card.Rarity == "sr" ? 85 : 0),
                1
            );
        }
        foreach (string file in source.Files("memory", "*.svg"))
        {
            string id = Path.GetFileNameWithoutExtension(file);
            yield return Recipe.Bundle(
                "card/" + id,
                3,
                [file],
                (package, _) => Print(package, id, print => Memory(id, print)),
                1
            );
        }
    }

    public static void Print(PackageWriter package, string id, Func<int, SKSurface> draw, float aside = 0)
    {
        for (int print = 0; print < 2; print++)
        {
            using var surface = draw(print);
            using var whole = surface.Snapshot();
            using var half = Copy(whole, new(0, 0, Width, Height), Width / 2, Height / 2);
            using var halfImage = SKImage.FromBitmap(half);
            Add($"Card_L_{id}_{print}", Copy(whole, new(0, 0, Width, Height), Width, Height));
            Add($"Card_LS_{id}_{print}", Copy(whole, new(0, 0, Width, Height), 600, 800));
            package.AddPhoto($"Card_M_{id}_{print}", half, Quality);
            // Small ones are seen beside thirty others: the face has to do.
            Add(
                $"Card_S_{id}_{print}",
                Copy(halfImage, SKRect.Create(52.5f + (print == 0 ? -aside : aside) / 2, 8, 345, 460), 270, 360)
            );
        }
        void Add(string name, SKBitmap picture)
        {
            using (picture)
                package.AddPhoto(name, picture, Quality);
        }
    }

    const int Quality = 88;

    /// <summary>Free above the hair, so that neither the small crop nor a frame cuts it.</summary>
    const float HeadRoom = 48;

    // Never to less than half at once: so four pixels are all that one has to be made of.
    static SKBitmap Copy(SKImage image, SKRect part, int width, int height)
    {
        var picture = new SKBitmap(Svg.Info(width, height));
        using var canvas = new SKCanvas(picture);
        canvas.DrawImage(image, part, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return picture;
    }

    static SKSurface Draw(Card card, int print)
    {
        var surface = SKSurface.Create(Svg.Info(Width, Height));
        var canvas = surface.Canvas;
        // The second print shows the same evening a little later: mirrored place, warmer light, a happier face.
        var light = new CardLight(canvas, new(Width, Height), card.Tint, card.Rarity, new Random(Seed(card.Id) + print));
        var place = Assets.Sprite(card.Place)!;
        canvas.Save();
        if (print == 1)
            canvas.Scale(-1, 1, Width / 2f, 0);
        float zoom = card.Zoom * (print == 1 ? 1.12f : 1);
        float left = Math.Clamp(Width / 2f - card.X * zoom, Width - place.Size.Width * zoom, 0),
            top = Math.Min(0, (Height - place.Size.Height * zoom) * .7f);
        using (var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(2.2f, 2.2f) })
            place.Draw(canvas, SKRect.Create(left, top, place.Size.Width * zoom, place.Size.Height * zoom), soft);
        canvas.Restore();
        light.Behind(card.Who, print);

        var data = CharacterData.Load(card.Person)!;
        var person = new Puppet(data.Mesh, data.Motions, Seed(card.Id));
        person.Play(0, card.FaceOn(print));
        for (int i = 0; i < 60; i++)
            person.Advance(1 / 60f);
        person.Play(Puppet.MainSlots + 1, print == 1 ? "wave" : card.Motion);
        for (float t = 0; t < (print == 1 ? .36f : card.Time); t += 1 / 60f)
            person.Advance(1 / 60f);
        float size = card.Height * (print == 1 ? 1.08f : 1),
            side = print == 1 ? -card.Side : card.Side,
            turn = print == 1 ? -card.Turn : card.Turn;
        float hair = HeightAboveNeck(person, turn);
        // Each rarity has a build of its own, as the same uniform would else look the same three times: the second looks the
        // other way, the third stands before a large shade of itself.
        bool turned = card.IsTurned(print);
        if (card.Rarity == "sr")
        {
            using var shade = new SKPaint
            {
                ColorFilter = TwoColours(SKColor.Parse("#2A1E46"), card.Tint),
                Color = SKColors.White.WithAlpha(205),
            };
            canvas.SaveLayer(shade);
            Put(canvas, person, Width * (turned ? .24f : .76f), 760, 2.05f, 0, !turned);
            canvas.Restore();
            size *= .86f;
            side = turned ? 120 : -120;
        }
        // Heads sit at different heights; on cards all look out from the same line, unless much hair needs room.
        float neck = Math.Max(card.Rarity == "sr" ? 460 : 410, hair * size + HeadRoom);
        light.Halo(Width / 2f + side, neck - 110 * size, 400 * size, card.Who == "wendel" ? .95f : .5f);
        using (var shadow = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 10, 22, 22, new SKColor(0xA0120A24)) })
            canvas.SaveLayer(shadow);
        Put(canvas, person, Width / 2f + side, neck, size, turn, turned);
        canvas.Restore();
        light.Before();
        return surface;
    }

    /// <summary>Measured in the pose as it is drawn: a jump or a hat lifts the top of the head.</summary>
    static float HeightAboveNeck(Puppet person, float turn)
    {
        const int width = 60,
            height = 160;
        const float scale = .25f;
        using var column = People.Draw(width, height, canvas => Put(canvas, person, width / 2f, height, scale, turn, false));
        int top = Array.FindIndex(column.Pixels, pixel => pixel.Alpha > 128) / width;
        return (height - top) / scale;
    }

    /// <summary>Dark parts become one colour, bright ones a lighter tone of the other, as on old playbills.</summary>
    static SKColorFilter TwoColours(SKColor dark, SKColor bright)
    {
        float[] Row(byte from, byte to) =>
            [.. new[] { .3f, .59f, .11f }.Select(part => part * (Math.Min(255, to * .8f + 70) - from) / 255), 0, from / 255f];
        return SKColorFilter.CreateColorMatrix([
            .. Row(dark.Red, bright.Red),
            .. Row(dark.Green, bright.Green),
            .. Row(dark.Blue, bright.Blue),
            0,
            0,
            0,
            1,
            0,
        ]);
    }

    /// <summary>Draws a person with the neck at a point, mirrored or not.</summary>
    static void Put(SKCanvas canvas, Puppet person, float x, float y, float size, float turn, bool mirrored)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(mirrored ? -size : size, size);
        canvas.Translate(-450, -person.Model.Head.Y);
        person.Draw(canvas, Color.White);
        canvas.Restore();
    }

    static SKSurface Memory(string id, int print)
    {
        var surface = SKSurface.Create(Svg.Info(Width, Height));
        if (print == 0)
            Assets.Sprite("memory/" + id)!.Draw(surface.Canvas, SKRect.Create(Width, Height));
        else
            new MemoryHour(surface.Canvas, new(Width, Height), new Random(Seed(id))).Draw("memory/" + id);
        return surface;
    }

    // Names decide what chance does, so that a card looks the same in every build.
    internal static int Seed(string text)
    {
        uint hash = 2166136261;
        foreach (char c in text)
            hash = (hash ^ c) * 16777619;
        return (int)(hash & 0x7FFFFFFF);
    }
}
