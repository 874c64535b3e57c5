namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>A card's student on stage, from hair to shoes: a leap, a landing and a last pose, trailed by echoes of light.</summary>
sealed class SkillDance
{
    /// <summary>Seconds between two poses.</summary>
    const float Beat = .46f;
    const float Floor = 690;

    /// <summary>Seconds by which an echo is late.</summary>
    static readonly float[] echoes = [.2f, .13f, .07f];

    static readonly string[] steps = ["critical2", "critical3", "win"];

    readonly Dancer dancer;
    readonly Dancer[] echoDancers;
    readonly SkillMood mood;

    public SkillDance(string who, SkillMood mood)
    {
        var model = DancerModel.Load($"dancers/{who}_stage")!;
        this.mood = mood;
        dancer = Make(model);
        echoDancers = [.. echoes.Select(_ => Make(model))];
    }

    static Dancer Make(DancerModel model)
    {
        var dancer = new Dancer(model, "dance011_2") { Tempo = 60 / Beat, Groove = 1 };
        dancer.Dance(steps, 1);
        return dancer;
    }

    /// <summary>Draws the next frame, so much time after the first step.</summary>
    public void Draw(SKCanvas canvas, float time)
    {
        DrawShadow(canvas, time);
        for (var i = 0; i < echoes.Length; i++)
            if (time - echoes[i] is var own and >= 0)
            {
                // It is seen while the dancer moves on from it.
                var part = (.25f + .2f * i) * MathF.Exp(-own % Beat * 5);
                using var flat = new SKPaint
                {
                    BlendMode = SKBlendMode.Screen,
                    Color = SKColors.White.WithAlpha((byte)(255 * part)),
                    ColorFilter = SKColorFilter.CreateBlendMode(mood.Bright, SKBlendMode.SrcIn),
                };
                Draw(canvas, echoDancers[i], time, flat);
            }
        using var edge = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 0, 12, 12, mood.Deep) };
        Draw(canvas, dancer, time, edge);
    }

    static void Draw(SKCanvas canvas, Dancer dancer, float time, SKPaint paint)
    {
        dancer.Advance(1f / Film.Rate);
        var scale = .53f + .015f * time;
        // All that it can reach: a layer over the whole picture would take twice the time.
        var all = Dancer.Bounds;
        canvas.SaveLayer(
            new SKRect(
                Film.Width / 2f + (all.Left - DancerModel.Middle) * scale,
                Floor + (all.Top - DancerModel.Floor) * scale,
                Film.Width / 2f + (all.Right - DancerModel.Middle) * scale,
                Floor + (all.Bottom - DancerModel.Floor) * scale
            ),
            paint
        );
        canvas.Translate(Film.Width / 2f, Floor);
        canvas.Scale(scale);
        canvas.Translate(-DancerModel.Middle, -DancerModel.Floor);
        dancer.Draw(canvas, Color.White);
        canvas.Restore();
    }

    /// <summary>Small and faint while the dancer is in the air.</summary>
    void DrawShadow(SKCanvas canvas, float time)
    {
        var height = time < 2 * Beat ? MathF.Sin(Math.Clamp(time / (1.6f * Beat), 0, 1) * MathF.PI) : 0;
        using var paint = new SKPaint
        {
            Color = mood.Deep.WithAlpha((byte)(170 - 90 * height)),
            ImageFilter = SKImageFilter.CreateBlur(10, 6),
        };
        canvas.DrawOval(Film.Width / 2f, Floor - 4, 190 - 70 * height, 22 - 8 * height, paint);
    }
}
