namespace Engine;

using SkiaSharp;

/// <summary>How a layer of a still moves, again and again.</summary>
enum StillMotion
{
    /// <summary>Round its place.</summary>
    Drift,

    /// <summary>From above the picture to below it, swaying and tumbling.</summary>
    Fall,

    /// <summary>Opens, fades, and comes again near by after a while.</summary>
    Burst,

    /// <summary>From side to side as light does whose lamp hangs above the picture.</summary>
    Sweep,
}

/// <summary>A flat picture within a still, and how far and in how many seconds it moves.</summary>
sealed record StillLayer(Sprite Sprite, SKPoint Drift, float Seconds, float Glow)
{
    public StillMotion Motion { get; init; }

    /// <summary>Where its upper left corner lies before it moves.</summary>
    public SKPoint Place { get; init; }
    public float Scale { get; init; } = 1;

    /// <summary>How much of its first round is over at the beginning.</summary>
    public float Start { get; init; }

    public void Draw(SKCanvas canvas, float height, float time, float alpha, SKPaint paint)
    {
        float rounds = time / Seconds + Start,
            share = rounds - MathF.Floor(rounds),
            turn = rounds * MathF.Tau;
        var size = new SKSize(Sprite.Size.Width * Scale, Sprite.Size.Height * Scale);
        switch (Motion)
        {
            case StillMotion.Drift:
                float x = Place.X + Drift.X * MathF.Sin(turn),
                    y = Place.Y + Drift.Y * MathF.Cos(turn * .7f);
                Fade(1 - Glow * (.5f + .5f * MathF.Cos(turn * 3)));
                Sprite.Draw(canvas, SKRect.Create(x, y, size.Width, size.Height), paint);
                break;
            case StillMotion.Fall:
                // Whole turns in a round, so that nothing jumps when it begins anew.
                Fade(1);
                DrawTurned(
                    Place.X + Drift.X * MathF.Sin(turn * 2),
                    share * (height + 2 * size.Width) - size.Width,
                    MathF.Sin(turn * 2) * 70 + Start * 360,
                    1,
                    MathF.Cos(turn * 5)
                );
                break;
            case StillMotion.Burst:
                const float isSeen = .55f,
                    fadesFrom = .5f,
                    sinks = 30;
                var open = share / isSeen;
                if (open >= 1)
                    return;
                float grown = 1 - MathF.Pow(1 - open, 4),
                    round = MathF.Floor(rounds);
                Fade(Math.Min(open * 12, 1) * Math.Min((1 - open) / (1 - fadesFrom), 1));
                DrawTurned(
                    Place.X + size.Width / 2 + Drift.X * MathF.Sin(round * 2),
                    Place.Y + size.Height / 2 + Drift.Y * MathF.Cos(round * 3) + sinks * open * open,
                    round * 50,
                    grown,
                    grown
                );
                break;
            case StillMotion.Sweep:
                Fade(1 - Glow * (.5f + .5f * MathF.Cos(turn * 2)));
                canvas.Save();
                canvas.Translate(Place.X, Place.Y);
                canvas.Skew(Drift.X / size.Height * MathF.Sin(turn), 0);
                Sprite.Draw(canvas, SKRect.Create(size.Width, size.Height), paint);
                canvas.Restore();
                break;
        }

        void Fade(float share) => paint.Color = SKColors.White.WithAlpha((byte)(255 * alpha * share));

        void DrawTurned(float x, float y, float degrees, float wide, float high)
        {
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(degrees);
            canvas.Scale(wide, high);
            Sprite.Draw(canvas, SKRect.Create(-size.Width / 2, -size.Height / 2, size.Width, size.Height), paint);
            canvas.Restore();
        }
    }
}
