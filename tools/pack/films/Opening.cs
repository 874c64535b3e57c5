namespace Pack;

using Engine;
using Pack.Tables;
using SkiaSharp;

/// <summary>
/// The film a player sees first: dusk over the harbour, then each of the seven for two bars, then all of them, then the name
/// of the game. It is drawn once; each language lays its words over it.
/// </summary>
static class Opening
{
    // The bars of the two pieces of music.
    const float Dusk = 4 * 60f / 72,
        Bar = 4 * 60f / 126;

    /// <summary>Long enough to read who it is.</summary>
    public const float Solo = 2 * Bar;

    const float First = 2 * Dusk,
        Dance = First + 7 * Solo,
        End = Dance + 4 * Bar;

    static readonly string[] emblems = ["crown", "key", "mirror", "flame", "rose", "apple", "crescent"],
        gestures = ["bow", "offer", "startle", "point", "wave", "cheer", "sigh"],
        faces = ["proud", "smile", "neutral", "angry", "smile", "laugh", "sleepy"];

    static readonly SKColor night = SKColor.Parse("#2A1E46"),
        lamp = SKColor.Parse("#F2B65A");

    public static Film Make(Source source, string dusk, string stage, Func<string, string> sound) =>
        new(
            Film.Quality.Fine,
            [
                new(First, () => Evening(source), null, People.Colour(1)) { HasTitle = true },
                .. Enumerable
                    .Range(0, 7)
                    .Select(i => new Film.Shot(
                        Solo,
                        () => One(source, i),
                        People.Colour(i + 1),
                        i < 6 ? People.Colour(i + 2) : lamp
                    )
                    {
                        HasTitle = true,
                    }),
                new(2 * Bar, () => Everybody(source, "theatre", 0, 655, .38f, .45f), lamp, People.Colour(5)),
                new(
                    Bar,
                    () => Everybody(source, "stage_5", 1, 800, .62f, .6f, People.Names[1..6]),
                    People.Colour(5),
                    People.Colour(3)
                ),
                new(Bar, () => Everybody(source, "stage_3", 2, 650, .44f, .9f), People.Colour(3), lamp),
                new(3 * Bar, () => Name(source), lamp) { HasTitle = true },
            ],
            // The music's last and loudest part begins as all of them dance.
            [new(dusk), new(stage, First, 16 * Bar - (Dance - First))],
            [
                new(sound("ambience_harbour"), 0, .7f),
                .. Enumerable.Range(0, 4).Select(i => new Film.Sound(sound("lamp_on"), 1.7f + .6f * i, .35f)),
                new(sound("applause"), Dance + 3.2f * Bar, .55f),
                new(sound("stage_bell"), End + .1f, .5f),
            ]
        );

    static Action<SKCanvas, float> Evening(Source source)
    {
        var harbour = new Harbour(source, 1.7f);
        return (canvas, time) =>
        {
            // The camera lifts its eyes from the water, and the lanterns are lit.
            var part = PuppetSkin.Smooth(time / First);
            harbour.Draw(
                canvas,
                time,
                620 + 255 * part,
                720 - 230 * part,
                1.7f - .62f * part,
                1,
                Math.Clamp((time - 1.6f) / 2.6f, 0, 1)
            );
        };
    }

    static Action<SKCanvas, float> One(Source source, int i)
    {
        var stage = new Stage(source, "stage_" + (i + 1), 1.2f);
        var person = new Actor($"outfits/{People.Names[i]}_stage", faces[i], gestures[i], .3f);
        var left = i % 2 == 0;
        var x = Film.Width * (left ? .3f : .7f);
        return (canvas, time) =>
        {
            // The picture jumps a little on each beat.
            float beat = time % (Bar / 4),
                jump = .03f * MathF.Exp(-beat * 9),
                arrive = MathF.Exp(-time * 8),
                // The second bar shows them from nearer.
                near = time < Bar ? 0 : .14f;
            stage.Draw(canvas, 875 + (left ? 40 : -40) * time, 500, 1.18f + jump + near / 2);
            StageLight.Rays(canvas, time, x, 330, SKColors.White, 70);
            StageLight.Signs(canvas, time, emblems[i]);
            person.Draw(canvas, x + (left ? -1 : 1) * 620 * arrive, 46 - 500 * jump, 1.02f + .03f * time + jump + near);
            StageLight.Flash(canvas, .5f * MathF.Exp(-time * 12));
        };
    }

    /// <param name="floor">How far down in the picture the feet of the one in the middle are.</param>
    /// <param name="names">Who dances; all seven if there are none.</param>
    static Action<SKCanvas, float> Everybody(
        Source source,
        string place,
        int shift,
        float floor,
        float scale,
        float paper,
        params string[] names
    )
    {
        // On the drawings of all stages the boards reach at least this far down.
        const float boards = 742;
        const float zoom = 1.12f;
        var height = boards - (floor - Film.Height / 2f) / Stage.SizeAt(zoom);
        var stage = new Stage(source, place, 1.2f);
        var company = new Company(126, shift, names);
        return (canvas, time) =>
        {
            var near = 1 + .03f * time + .02f * MathF.Exp(-time % (Bar / 4) * 9);
            stage.Draw(canvas, 875, height, zoom * near);
            StageLight.Beams(canvas, time, SKColor.Parse("#FFE9B8"), 5, 80);
            // They grow about the middle of the picture as the stage does, so that their feet stay on the boards.
            canvas.Save();
            canvas.Scale(near, near, Film.Width / 2f, Film.Height / 2f);
            company.Draw(canvas, floor, scale, Color.White);
            canvas.Restore();
            StageLight.Confetti(canvas, time + 4 * paper, (int)(130 * paper));
        };
    }

    static Action<SKCanvas, float> Name(Source source)
    {
        var harbour = new Harbour(source, 1.1f);
        var letters = new[] { "k", "i", "t", "r", "a" }.Select(l => Assets.Sprite("parts/logo-" + l)!).ToArray();
        return (canvas, time) =>
        {
            harbour.Draw(canvas, time + 9, 875, 470 - 6 * time, 1.1f - .008f * time);
            StageLight.Rays(canvas, time, 640, 270, SKColor.Parse("#F2B65A"), 90);
            for (var i = 0; i < letters.Length; i++)
            {
                // They drop in one after another and settle like something with a weight.
                var since = time - .1f - .12f * i;
                if (since < 0)
                    continue;
                var settle = MathF.Exp(-since * 7) * MathF.Cos(since * 15);
                using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * Math.Min(1, since * 8))) };
                canvas.Save();
                canvas.Translate(640, 270 - 180 * settle);
                canvas.Scale(1.12f + .012f * time);
                letters[i].Draw(canvas, SKRect.Create(-380, -150, 760, 300), fade);
                canvas.Restore();
            }
            StageLight.Confetti(canvas, time + 1.2f, 70);
            StageLight.Flash(canvas, .8f * MathF.Exp(-time * 7));
        };
    }

    /// <summary>The film in one language: its own title over the harbour, then who is who.</summary>
    public static byte[] In(
        Film film,
        Language language,
        Words title,
        IReadOnlyList<(Words Name, Words Line)> cast,
        Words school
    ) =>
        film.ToBytes(
            End + 2.4f,
            [
                new(240, 70, 800, 120, 2.4f, First - .5f, 0, canvas =>
                    Lettering.Line(
                        canvas,
                        title.In(language),
                        language,
                        400,
                        80,
                        62,
                        780,
                        Lettering.Paper,
                        500,
                        SKTextAlign.Center
                    )
                ),
                .. cast.Select(
                    (one, i) =>
                        new Film.Title(
                            i % 2 == 0 ? 640 : 50,
                            470,
                            610,
                            170,
                            First + i * Solo + .02f,
                            First + (i + 1) * Solo - .02f,
                            i % 2 == 0 ? -260 : 260,
                            canvas => Plate(canvas, one.Name.In(language), one.Line.In(language), language, i + 1)
                        )
                ),
                new(240, 622, 800, 60, End + 1.1f, End + 3 * Bar - .3f, 0, canvas =>
                    Lettering.Line(
                        canvas,
                        school.In(language),
                        language,
                        400,
                        40,
                        30,
                        780,
                        Lettering.Paper,
                        600,
                        SKTextAlign.Center
                    )
                ),
            ]
        );

    static void Plate(SKCanvas canvas, string name, string line, Language language, int number)
    {
        using (var bar = Curtain.Polygon(new(34, 6), new(600, 6), new(566, 164), new(0, 164)))
        using (var ground = new SKPaint { IsAntialias = true, Color = night.WithAlpha(225) })
            canvas.DrawPath(bar, ground);
        using (var edge = Curtain.Polygon(new(34, 6), new(48, 6), new(14, 164), new(0, 164)))
        using (var colour = new SKPaint { IsAntialias = true, Color = People.Colour(number) })
            canvas.DrawPath(edge, colour);
        Lettering.Line(canvas, name, language, 70, 84, 74, 480, Lettering.Paper, 900);
        Lettering.Line(canvas, line, language, 58, 134, 25, 500, Lettering.Gold, 600);
    }
}
