namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The temper of a skill in colour, shape and motion.</summary>
/// <param name="Name">Its motion, and its piece "battle/spark-…".</param>
/// <param name="Shake">How hard the picture is struck.</param>
sealed record SkillMood(
    string Name,
    SKColor Deep,
    SKColor Bright,
    float Shake,
    Action<SkillShapes, float, float> Shape,
    SkillFlight Flight
)
{
    static readonly Dictionary<string, SkillMood> all = new()
    {
        ["tavrin"] = Make(
            "pride",
            "#4A2A52",
            "#FFD27A",
            .3f,
            static (s, t, _) => s.Sun(t),
            new(Spread: 1, Fall: 40, Spin: 60, Rise: 0)
        ),
        ["keddo"] = Make(
            "greed",
            "#1E3F52",
            "#7FE8A8",
            .45f,
            static (s, t, a) => s.Rings(t, a),
            new(Spread: 1.05f, Fall: 520, Spin: 260, Rise: 520)
        ),
        ["pirro"] = Make(
            "envy",
            "#1B3564",
            "#8FE9EE",
            .35f,
            static (s, t, a) => s.Shards(t, a),
            new(Spread: 1.2f, Fall: 0, Spin: 90, Rise: 0)
        ),
        ["wendel"] = Make(
            "wrath",
            "#4A1838",
            "#FF6B3A",
            1,
            static (s, t, a) => s.Bolts(t, a),
            new(Spread: 1.25f, Fall: -260, Spin: 30, Rise: 0)
        ),
        ["quorrin"] = Make(
            "lust",
            "#451C58",
            "#FF9CCB",
            .1f,
            static (s, t, _) => s.Ribbons(t),
            new(Spread: .9f, Fall: 90, Spin: 120, Rise: 60)
        ),
        ["grum"] = Make(
            "gluttony",
            "#5A2A30",
            "#FFC06A",
            .6f,
            static (s, t, a) => s.Bubbles(t, a),
            new(Spread: .95f, Fall: 620, Spin: 160, Rise: 640)
        ),
        ["nemmet"] = Make(
            "sloth",
            "#1E2058",
            "#B9C0FF",
            0,
            static (s, t, _) => s.Ripples(t),
            new(Spread: .75f, Fall: -60, Spin: 30, Rise: 0)
        ),
    };

    public static SkillMood Of(string who) => all[who];

    static SkillMood Make(
        string name,
        string deep,
        string bright,
        float shake,
        Action<SkillShapes, float, float> shape,
        SkillFlight flight
    ) => new(name, SKColor.Parse(deep), SKColor.Parse(bright), shake, shape, flight);

    public Color Light => new(Bright.Red / 255f, Bright.Green / 255f, Bright.Blue / 255f, 1);

    /// <summary>What stands behind the person from the burst on.</summary>
    public void Backdrop(SKCanvas canvas, SKPoint centre, float since, float again) =>
        Shape(new SkillShapes(canvas, centre, Bright), since, again);

    /// <summary>The temper's small things: drawn in before the burst, thrown out by it and by the next beat.</summary>
    public void Pieces(SKCanvas canvas, SKPoint centre, float time, float beat, float second, bool isNear)
    {
        var sprite = Assets.Sprite("battle/spark-" + Name)!;
        var random = new Random(isNear ? 5 : 8);
        for (var i = 0; i < (isNear ? 9 : 34); i++)
        {
            float angle = random.NextSingle() * MathF.Tau,
                reach = .45f + .75f * random.NextSingle(),
                depth = isNear ? 1.5f + 1.3f * random.NextSingle() : .35f + .75f * random.NextSingle(),
                turn = random.NextSingle() * 360;
            var from = i % 3 == 2 ? second : beat;
            // Nothing flies before the face.
            if (isNear)
                angle = (i % 2 == 0 ? 0 : MathF.PI) + 1.5f * (random.NextSingle() - .5f);
            var (x, y, size) =
                time < from
                    ? Gather(i, time / beat, angle, reach)
                    : Flight.At(time - from, angle, reach, depth, isNear ? 300 : 120);
            if (isNear && time < from)
                continue;
            size *= 74 * depth;
            canvas.Save();
            canvas.Translate(centre.X + x, centre.Y + 60 + y);
            canvas.RotateDegrees(turn + Flight.Spin * time * (i % 2 == 0 ? 1 : -1));
            using var soft = isNear ? new SKPaint { ImageFilter = SKImageFilter.CreateBlur(3.5f, 3.5f) } : null;
            sprite.Draw(canvas, SKRect.Create(-size / 2, -size / 2, size, size), soft);
            canvas.Restore();
        }
    }

    static (float X, float Y, float Size) Gather(int i, float part, float angle, float reach)
    {
        // Each starts a little later and is faster towards the end.
        part = Math.Clamp(part * 1.25f - i % 5 * .05f, 0, 1);
        float away = 820 * reach * (1 - part * part * part) + 60,
            at = angle + 1.5f * part;
        return (away * MathF.Cos(at), away * .7f * MathF.Sin(at), .35f + .35f * (1 - part));
    }
}

/// <summary>How thrown things fly: how far, how they fall (upwards below 0), how fast they turn, how high they are thrown.</summary>
readonly record struct SkillFlight(float Spread, float Fall, float Spin, float Rise)
{
    public (float X, float Y, float Size) At(float seconds, float angle, float reach, float depth, float start)
    {
        // Fast at first, then floating.
        var way = 760 * reach * Spread * (1 - MathF.Exp(-seconds * 4.5f)) + 40 * seconds + start;
        return (
            way * MathF.Cos(angle) * (.8f + .3f * depth),
            way * .62f * MathF.Sin(angle) - Rise * seconds + Fall * seconds * seconds,
            MathF.Min(1, .3f + seconds * 8)
        );
    }
}
