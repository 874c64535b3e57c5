namespace Pack;

using Engine;
using Pack.Tables;
using SkiaSharp;

/// <summary>The tale before the game: one page of the opening screenplay after another.</summary>
static class Prologue
{
    /// <summary>Of its music: pages turn on it.</summary>
    const float Beat = 60f / 75;

    /// <summary>The narrator's pages.</summary>
    static Words[] Read(Source source)
    {
        const string file = "screenplay/00_opening.txt",
            speaker = "narration:";
        var lines = source.Text(file).Split('\n');
        return
        [
            .. lines
                .Index()
                .Where(l => l.Item.StartsWith(speaker))
                .Select(l => Words.Read(file, lines, l.Index, l.Item[speaker.Length..])),
        ];
    }

    /// <summary>A page stays until it has been read in every language, and two beats more for its picture.</summary>
    static float Length(Words page)
    {
        var read = Language.All.Max(language => page.In(language).Length * language.SecondsPerLetter);
        return (MathF.Ceiling(read / Beat) + 2) * Beat;
    }

    /// <summary>When each page begins, and when the last one ends.</summary>
    static float[] Turns(Words[] pages) => [0, .. pages.Select((_, i) => pages.Take(i + 1).Sum(Length))];

    public static Subtitle[] Subtitles(Source source)
    {
        var pages = Read(source);
        var turns = Turns(pages);
        return [.. pages.Select((page, i) => new Subtitle(turns[i] + .4f, turns[i + 1] - .3f, page))];
    }

    public static byte[] Make(Source source, string music, Func<string, string> sound)
    {
        Func<Source, Action<SKCanvas, float>>[] pictures = [Sunset, Hall, Duel, Walk, Dark, Shadows, Late];
        var pages = Read(source);
        var turns = Turns(pages);
        Film.Shot[] shots =
        [
            .. pages.Select((page, i) => new Film.Shot(Length(page), () => Shaded(pictures[i % pictures.Length](source)))),
        ];
        using var film = new Film(
            Film.Quality.Fine,
            shots,
            [new Film.Music(music)],
            new(sound("ambience_harbour"), 0, .8f),
            new(sound("applause"), turns[2] + .3f, .45f),
            new(sound("lamp_out"), turns[4] + 1.6f),
            new(sound("curtain"), turns[5], .7f),
            new(sound("bicycle_bell"), turns[6] + .6f, .6f)
        );
        return film.ToBytes(2);
    }

    static Action<SKCanvas, float> Sunset(Source source)
    {
        var harbour = new Harbour(source, 1.35f);
        return (canvas, time) => harbour.Draw(canvas, time, 1100 - 40 * time, 560 - 12 * time, 1.35f - .02f * time);
    }

    static Action<SKCanvas, float> Hall(Source source)
    {
        var harbour = new Harbour(source, 1.9f);
        return (canvas, time) => harbour.Draw(canvas, time + 5, 875, 500, 1.6f + .06f * time);
    }

    /// <summary>Two troupes on one stage. The light goes to one, to the other and back.</summary>
    static Action<SKCanvas, float> Duel(Source source)
    {
        const float side = 235,
            tempo = 126;
        var stage = FullHouse(source);
        var ours = new Company(tempo, 0, "wendel", "tavrin", "pirro");
        var rivals = new Company(tempo, 1, "rival_5", "tuvrik", "rival_6");
        return (canvas, time) =>
        {
            float away = PuppetSkin.Smooth((time - 2.2f) / .6f) - PuppetSkin.Smooth((time - 4.6f) / .6f),
                foot = Film.Width / 2f + side * (2 * away - 1);
            Color Lit(float part) => new(.4f + .6f * part, .32f + .68f * part, .55f + .45f * part);
            stage.Draw(canvas, 875, 540, 1.02f + .02f * time, _ =>
            {
                StageLight.Spot(canvas, foot, 515);
                ours.Draw(canvas, 535, .3f, Lit(1 - away), Film.Width / 2f - side);
                rivals.Draw(canvas, 535, .3f, Lit(away), Film.Width / 2f + side);
            });
        };
    }

    /// <summary>The rows by the stage would hide the dancers' legs.</summary>
    static Stage FullHouse(Source source) =>
        new(source.Drawing("backgrounds/theatre_house.svg").Without("rows_by_the_stage"), 1.1f);

    static Action<SKCanvas, float> Walk(Source source)
    {
        var stage = new Stage(source, "lighthouse", 1.2f, ["sky", "far"], ["mid"], ["near", "light"], ["front"]);
        return (canvas, time) =>
        {
            stage.Draw(canvas, 720 + 40 * time, 520, 1.16f + .01f * time);
            Dust(canvas, time);
        };
    }

    /// <summary>The great lamp shuts its eye.</summary>
    static Action<SKCanvas, float> Dark(Source source)
    {
        var harbour = new Harbour(source, 1.9f);
        return (canvas, time) =>
        {
            var lamp = 1 - PuppetSkin.Smooth((time - 1.6f) / .5f);
            harbour.Draw(canvas, time + 1.3f, 480 - 12 * time, 560, 1.75f + .03f * time, lamp, .2f + .8f * lamp);
            using var night = new SKPaint { Color = new SKColor(0x1A, 0x0F, 0x38, (byte)(150 * (1 - lamp))) };
            canvas.DrawRect(0, 0, Film.Width, Film.Height, night);
        };
    }

    static Action<SKCanvas, float> Shadows(Source source)
    {
        var stage = FullHouse(source);
        var company = new Company(75);
        return (canvas, time) =>
            stage.Draw(canvas, 875, 540, 1.02f + .03f * time, _ => company.Draw(canvas, 570, .33f, new Color(.2f, .12f, .32f)));
    }

    static Action<SKCanvas, float> Late(Source source)
    {
        var stage = new Stage(source, "gate", 1.1f);
        var postman = new Actor("portraits/jaspin", "worried", "shrug", .8f);
        return (canvas, time) =>
        {
            stage.Draw(canvas, 800 + 25 * time, 540, 1.12f);
            postman.Draw(canvas, 660 - 12 * time, 60, .78f);
            Dust(canvas, time);
        };
    }

    /// <summary>Motes of lamplight in the evening air.</summary>
    static void Dust(SKCanvas canvas, float time)
    {
        var random = new Random(3);
        using var mote = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen };
        for (var i = 0; i < 40; i++)
        {
            float depth = random.NextSingle(),
                x = (random.NextSingle() * 1.2f + time * .012f * (1 + depth)) % 1.2f - .1f,
                y = random.NextSingle() + .02f * MathF.Sin(time * .8f + i);
            mote.Color = new SKColor(
                255,
                217,
                138,
                (byte)((60 + 110 * (1 - depth)) * (.6f + .4f * MathF.Sin(time * 1.7f + i * 3)))
            );
            canvas.DrawCircle(x * Film.Width, y * Film.Height, 1.5f + 4 * depth, mote);
        }
    }

    static Action<SKCanvas, float> Shaded(Action<SKCanvas, float> draw) =>
        (canvas, time) =>
        {
            draw(canvas, time);
            Shade(canvas);
        };

    /// <summary>Darkens the foot of the picture, where the player shows the narrator's words.</summary>
    static void Shade(SKCanvas canvas)
    {
        using var gradient = SKShader.CreateLinearGradient(
            new(0, 480),
            new(0, 720),
            [new SKColor(0x001A0F38), new SKColor(0xD81A0F38)],
            [0, .8f],
            SKShaderTileMode.Clamp
        );
        using var shade = new SKPaint { Shader = gradient };
        canvas.DrawRect(0, 480, Film.Width, 240, shade);
    }
}
