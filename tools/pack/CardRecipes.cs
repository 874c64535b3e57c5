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

        /// <summary>What flies about in the picture.</summary>
        public Air Air { get; init; }

        /// <summary>What the card shows once it is awakened: another moment elsewhere. Null in that picture itself.</summary>
        public Card? Awakened { get; init; }

        public bool IsAwakened => Awakened == null;

        /// <summary>The first picture (0) or the awakened one (1).</summary>
        public Card On(int print) => print == 0 ? this : Awakened!;

        /// <summary>Whether the person looks the other way than in the source.</summary>
        public bool IsTurned => Rarity == "r" && !IsAwakened;

        /// <summary>The drawings that the pictures are made of.</summary>
        public string[] Drawings => [Person + ".svg", Place + ".svg", .. Awakened?.Drawings ?? []];
    }

    /// <summary>The lines of the first pictures, and of those that awakening adds.</summary>
    public const string Table = "cards/people.tsv",
        AwakenedTable = "cards/awakened.tsv";

    public static Card[] Read(Source source)
    {
        var awakened = source
            .Table(AwakenedTable)
            .Select(r => ReadRow(r) with { Air = Enum.Parse<Air>(r["air"], ignoreCase: true) })
            .ToDictionary(card => card.Id);
        return
        [
            .. source
                .Table(Table)
                .Select(ReadRow)
                .Select(card =>
                    card with
                    {
                        Awakened = awakened.GetValueOrDefault(card.Id)
                            ?? throw new InvalidDataException($"content/{AwakenedTable}: add a line for \"{card.Id}\""),
                    }
                ),
        ];
    }

    static Card ReadRow(Row r) =>
        new(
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
        );

    /// <summary>Cards of the two highest rarities move, and bring films.</summary>
    public static bool IsGreat(Card card) => card.Rarity is "ssr" or "ur";

    public static IEnumerable<Recipe> All(Source source)
    {
        foreach (var card in Read(source))
        {
            string[] needs = [Table, AwakenedTable, .. card.Drawings, "portraits/motions.xml", "ui/icons/emblem-crown.svg"];
            yield return Recipe.Bundle(
                "card/" + card.Id,
                11,
                needs,
                (package, _) => Print(package, card.Id, print => Draw(card.On(print)), card.Rarity == "sr" ? 85 : 0),
                1
            );
        }
        foreach (var file in source.Files("memory", "*.svg"))
        {
            var id = Path.GetFileNameWithoutExtension(file);
            yield return Recipe.Bundle(
                "card/" + id,
                4,
                [file],
                (package, _) => Print(package, id, print => Memory(id, print), isPerson: false),
                1
            );
        }
    }

    public static void Print(PackageWriter package, string id, Func<int, SKSurface> draw, float aside = 0, bool isPerson = true)
    {
        for (var print = 0; print < 2; print++)
        {
            using var surface = draw(print);
            using var whole = surface.Snapshot();
            using var half = Copy(whole, new(0, 0, Width, Height), Width / 2, Height / 2);
            using var halfImage = SKImage.FromBitmap(half);
            Add($"Card_L_{id}_{print}", Copy(whole, new(0, 0, Width, Height), Width, Height));
            Add($"Card_LS_{id}_{print}", Copy(whole, new(0, 0, Width, Height), 600, 800));
            package.AddPhoto($"Card_M_{id}_{print}", half, Quality);
            // Small ones are seen beside thirty others: of a person the face has to do.
            var part = isPerson
                ? SKRect.Create(52.5f - (print == 0 ? aside : 0) / 2, 8, 345, 460)
                : SKRect.Create(Width / 2, Height / 2);
            Add($"Card_S_{id}_{print}", Copy(halfImage, part, 270, 360));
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

    /// <summary>How much of a person is drawn below the neck.</summary>
    const float BelowNeck = 860;

    // Never to less than half at once: so four pixels are all that one has to be made of.
    static SKBitmap Copy(SKImage image, SKRect part, int width, int height)
    {
        var picture = new SKBitmap(Svg.Info(width, height));
        using var canvas = new SKCanvas(picture);
        canvas.DrawImage(image, part, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return picture;
    }

    static SKSurface Draw(Card card)
    {
        var surface = SKSurface.Create(Svg.Info(Width, Height));
        var canvas = surface.Canvas;
        var random = new Random(Seed(card.Id) + (card.IsAwakened ? 1 : 0));
        var light = new CardLight(canvas, new(Width, Height), card.Tint, card.Rarity, random);
        var place = Assets.Sprite(card.Place)!;
        float left = Math.Clamp(Width / 2f - card.X * card.Zoom, Width - place.Size.Width * card.Zoom, 0),
            top = Math.Min(0, (Height - place.Size.Height * card.Zoom) * .7f);
        using (var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(2.2f, 2.2f) })
            place.Draw(canvas, SKRect.Create(left, top, place.Size.Width * card.Zoom, place.Size.Height * card.Zoom), soft);
        light.Behind(card.Who, card.IsAwakened);
        var air = new FestiveAir(canvas, new(Width, Height), random);
        air.DrawFar(card.Air);

        var data = CharacterData.Load(card.Person)!;
        var person = new Puppet(data.Mesh, data.Motions, Seed(card.Id));
        person.Play(0, card.Face);
        for (var i = 0; i < 60; i++)
            person.Advance(1 / 60f);
        person.Play(Puppet.MainSlots + 1, card.Motion);
        for (float t = 0; t < card.Time; t += 1 / 60f)
            person.Advance(1 / 60f);
        person.EndBlink();
        float size = card.Height,
            side = card.Side,
            hair = HeightAboveNeck(person, card.Turn);
        // Each rarity has a build of its own, as the same uniform would else look the same three times: the second looks the
        // other way, the third stands before a large shade of itself.
        var hasShade = card.Rarity == "sr" && !card.IsAwakened;
        if (hasShade)
        {
            using var shade = new SKPaint
            {
                ColorFilter = TwoColours(SKColor.Parse("#2A1E46"), card.Tint),
                Color = SKColors.White.WithAlpha(205),
            };
            canvas.SaveLayer(shade);
            Put(canvas, person, Width * .76f, 760, 2.05f, 0, mirrored: true);
            canvas.Restore();
            size *= .86f;
            side = -120;
        }
        // Heads sit at different heights; on cards all look out from the same line, unless much hair needs room, or the
        // drawing, which ends at the thighs, would not reach the lower edge.
        var neck = Math.Max(Math.Max(hasShade ? 460 : 410, hair * size + HeadRoom), Height - BelowNeck * size);
        light.Halo(Width / 2f + side, neck - 110 * size, 400 * size, card.Who == "wendel" ? .95f : .5f);
        using (var shadow = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 10, 22, 22, new SKColor(0xA0120A24)) })
            canvas.SaveLayer(shadow);
        Put(canvas, person, Width / 2f + side, neck, size, card.Turn, card.IsTurned);
        canvas.Restore();
        air.DrawNear(card.Air);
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
        var top = Array.FindIndex(column.Pixels, pixel => pixel.Alpha > 128) / width;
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
        var hash = 2166136261;
        foreach (var c in text)
            hash = (hash ^ c) * 16777619;
        return (int)(hash & 0x7FFFFFFF);
    }
}
