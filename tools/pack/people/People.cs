namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The people by their numbers, and how to draw one of them into a picture.</summary>
static class People
{
    public static readonly string[] Names =
    [
        "tavrin",
        "keddo",
        "pirro",
        "wendel",
        "quorrin",
        "grum",
        "nemmet",
        "hesker",
        "cadmar",
        "fenn",
        "tuvrik",
        "jaspin",
        "velda",
        "orlo",
        "cloakroom",
        "boatbuilder",
        "sister",
        "mornings",
        "mum_grum",
        "mum_nemmet",
        "ferryman",
        "sailor",
    ];

    /// <summary>The first of them; the others belong to the town.</summary>
    public const int Students = 7;

    public static int NumberOf(string name) =>
        Array.IndexOf(Names, name) is >= 0 and var at ? at + 1 : throw new UnknownName("person", name);

    static readonly string[] colours =
    [
        "#E8B23A",
        "#3FA66B",
        "#2FA6B5",
        "#D8473F",
        "#D64B91",
        "#EE7F2D",
        "#7C86E0",
        "#2F9490",
        "#C98F45",
        "#3FA7A3",
        "#9A2F3E",
        "#C75B7A",
        "#DB6340",
        "#2A4A8F",
        "#5E9E6E",
        "#4F7FB5",
        "#C9483F",
        "#D9A03A",
        "#D9603A",
        "#6C73C9",
        "#3F8F63",
        "#33508F",
    ];

    /// <summary>
    /// Costume 1 is the uniform. 2 is the stage costume that the seven students have, Jaspin sitting with the bag in his arms,
    /// the old lady with a child's coat, and Orlo with his stamp raised. 3 is Keddo on the stage without his coin,
    /// Nemmet with the old lady's stick, Tavrin in a large hat, and Jaspin without his bag.
    /// </summary>
    public static IEnumerable<(int Number, int Costume, string Source)> Costumes =>
        Names
            .Select((name, i) => (i + 1, 1, "portraits/" + name))
            .Concat(Names.Take(Students).Select((name, i) => (i + 1, 2, $"outfits/{name}_stage")))
            .Append((NumberOf("jaspin"), 2, "outfits/jaspin_seated"))
            .Append((NumberOf("cloakroom"), 2, "outfits/cloakroom_coat"))
            .Append((NumberOf("orlo"), 2, "outfits/orlo_stamp"))
            .Append((NumberOf("keddo"), 3, "outfits/keddo_coinless"))
            .Append((NumberOf("nemmet"), 3, "outfits/nemmet_stick"))
            .Append((NumberOf("tavrin"), 3, "outfits/tavrin_hat"))
            .Append((NumberOf("jaspin"), 3, "outfits/jaspin_bagless"));

    /// <summary>What somebody wears before an audience.</summary>
    public static string Outfit(int number) =>
        number <= Students ? $"outfits/{Names[number - 1]}_stage" : "portraits/" + Names[number - 1];

    public static SKColor Colour(int number) => SKColor.Parse(colours[number - 1]);

    /// <summary>
    /// Draws a person with the point between chin and neck at <paramref name="head"/>. Parts whose names begin with
    /// <paramref name="without"/> are left out.
    /// </summary>
    public static void Draw(SKCanvas canvas, string source, string face, SKPoint head, float scale, string? without = null)
    {
        var person = Posed(source, face, without);
        canvas.Save();
        canvas.Translate(head.X, head.Y);
        canvas.Scale(scale);
        canvas.Translate(-person.Model.Head.X, -person.Model.Head.Y);
        person.Draw(canvas, Color.White);
        canvas.Restore();
    }

    /// <summary>For pictures that end at the neck, where a raised hand would be a few loose fingers at the edge.</summary>
    public static void DrawWithoutArms(SKCanvas canvas, string source, string face, SKPoint head, float scale) =>
        Draw(canvas, source, face, head, scale, without: "arm_");

    /// <summary>Draws a person as large as in the source.</summary>
    public static void Draw(SKCanvas canvas, string source, string face) => Posed(source, face).Draw(canvas, Color.White);

    static Puppet Posed(string source, string face, string? without = null)
    {
        var data = CharacterData.Load(source)!;
        var mesh = data.Mesh;
        if (without != null)
        {
            PuppetPart[] parts = [.. mesh.Model.Parts.Where(part => !part.Name.StartsWith(without))];
            mesh = new(mesh.Model with { Parts = parts }, mesh.Texture);
        }
        var person = new Puppet(mesh, data.Motions, 1);
        person.Play(0, face);
        for (var i = 0; i < 45; i++)
            person.Advance(1 / 60f);
        return person;
    }

    /// <summary>A round face on the person's colour, as in the messenger, or before a place.</summary>
    public static SKBitmap Face(
        int number,
        int size,
        string face = "smile",
        string? source = null,
        Action<SKCanvas>? drawPlace = null,
        bool isTurned = false
    ) => Draw(size, size, canvas =>
        {
            var r = size / 2f;
            using var back = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateLinearGradient(
                    new(0, 0),
                    new(0, size),
                    [Colour(number), SKColor.Parse("#4A2C6B")],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawCircle(r, r, r, back);
            canvas.Save();
            using var round = new SKPathBuilder();
            round.AddCircle(r, r, r);
            using var path = round.Detach();
            canvas.ClipPath(path, antialias: true);
            drawPlace?.Invoke(canvas);
            if (isTurned)
                canvas.Scale(-1, 1, r, 0);
            DrawWithoutArms(canvas, source ?? "portraits/" + Names[number - 1], face, new(r, size * .87f), size / 430f);
            canvas.Restore();
        });

    /// <summary>A picture without people, which takes a fraction of the time: only they are made of triangles.</summary>
    public static SKBitmap DrawEmpty(int width, int height, Action<SKCanvas> draw)
    {
        var picture = new SKBitmap(Svg.Info(width, height));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Transparent);
        draw(canvas);
        return picture;
    }

    public static SKBitmap Draw(int width, int height, Action<SKCanvas> draw)
    {
        // Drawn at twice the size, as triangles have no soft edges of their own: each pixel is then the mean of four.
        using var large = SKSurface.Create(Svg.Info(width * 2, height * 2));
        large.Canvas.Scale(2);
        draw(large.Canvas);
        var picture = new SKBitmap(Svg.Info(width, height));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Transparent);
        using var image = large.Snapshot();
        canvas.DrawImage(image, SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear));
        return picture;
    }
}
