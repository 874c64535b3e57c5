namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>One student alone on their own stage: four bars of its music and a last pose.</summary>
static class DanceFilm
{
    const int Bars = 4;
    const float Bow = 2;

    /// <summary>From the head's joint to the top of the highest hair, with some air, in units of the dancer's drawing.</summary>
    const float HeadRoom = 340;

    /// <summary>Drawn in full size, for the video app's high quality.</summary>
    const float Scale = 1;

    static readonly string[] poses =
    [
        "dance011_1",
        "dance011_2",
        "critical1",
        "dance011_2",
        "critical2",
        "dance011_1",
        "critical3",
    ];

    public static Recipe Recipe(int index)
    {
        string name = People.Names[index],
            music = "stage_" + FilmRecipes.Tempers[index],
            file = $"music/{music}.ogg";
        return new(
            $"movie/Dance_{name}.mp4",
            7,
            [file, $"backgrounds/stage_{index + 1}.svg", $"dancers/{name}.svg", .. DancerRecipes.Data],
            from =>
            {
                var tempo = (float)
                    from.Node("music/index.json").AsArray().First(piece => (string?)piece!["id"] == music)!["bpm"]!;
                var bar = 4 * 60 / tempo;
                using var film = new Film(
                    Film.Quality.Usual with
                    {
                        Scale = Scale,
                    },
                    [new(Bars * bar + Bow, () => Solo(index, tempo, bar))],
                    [new(Path.Combine(from.Root, file), 0, 4 * bar)],
                    new Film.Sound(Path.Combine(from.Root, "sound/story/applause.ogg"), Bars * bar - .4f, .6f)
                );
                return film.ToBytes(bar);
            },
            1
        );
    }

    static Action<SKCanvas, float> Solo(int index, float tempo, float bar)
    {
        var stage = new Stage($"stage_{index + 1}", Scale, ["sky", "far", "mid", "near", "light", "front"]);
        var dancer = new Dancer(DancerModel.Load("dancers/" + People.Names[index])!) { Tempo = tempo, Groove = 1 };
        dancer.Dance(poses, 2);
        var hasEnded = false;
        return (canvas, time) =>
        {
            if (!hasEnded && time >= Bars * bar)
            {
                hasEnded = true;
                dancer.Dance(["win"], 16);
            }
            // The camera comes close for the third bar and jumps a little on each beat.
            var isClose = (int)(time / bar) == 2;
            var zoom = (isClose ? 1.5f : 1.05f) + .012f * time + .015f * MathF.Exp(-time % (bar / 4) * 9);
            var side = 150 * MathF.Sin(time * MathF.PI / (2 * bar));
            float size = .5f * zoom,
                floor = isClose ? 860 : 640;
            dancer.Advance(1f / Film.Rate);
            // The camera goes up with a leap that would take the head out of the picture.
            var rise = Math.Max(0, (DancerModel.Floor + HeadRoom - dancer.Joint("head").Y) * size - floor);
            stage.Draw(canvas, 875 + side * .4f, (isClose ? 470 : 500) - rise / Stage.SizeAt(zoom), zoom);
            Put(canvas, dancer, Film.Width / 2f + side, floor + rise, size);
            if (hasEnded)
                StageLight.Confetti(canvas, time - Bars * bar + .6f);
        };
    }

    /// <summary>The dancer in the last pose, for a picture of 960 x 540.</summary>
    public static void Pose(SKCanvas canvas, string name)
    {
        var dancer = new Dancer(DancerModel.Load("dancers/" + name)!);
        dancer.Dance(["win"], 16);
        for (var i = 0; i < Film.Rate; i++)
            dancer.Advance(1f / Film.Rate);
        Put(canvas, dancer, 650, 560, .48f);
    }

    static void Put(SKCanvas canvas, Dancer dancer, float x, float floor, float scale)
    {
        canvas.Save();
        canvas.Translate(x, floor);
        canvas.Scale(scale);
        canvas.Translate(-DancerModel.Middle, -DancerModel.Floor);
        dancer.Draw(canvas, Color.White);
        canvas.Restore();
    }
}
