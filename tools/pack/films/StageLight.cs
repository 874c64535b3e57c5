namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>Light and paper that films are full of. All follow time alone.</summary>
static class StageLight
{
    /// <summary>Cones from above that swing to and fro.</summary>
    public static void Beams(SKCanvas canvas, float time, SKColor colour, int count = 4, byte strength = 70)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateLinearGradient(
                new(0, -40),
                new(0, Film.Height),
                [colour.WithAlpha(strength), colour.WithAlpha(0)],
                SKShaderTileMode.Clamp
            ),
        };
        for (var i = 0; i < count; i++)
        {
            float x = Film.Width * (i + .5f) / count,
                foot = x + 260 * MathF.Sin(time * 1.3f + i * 2.1f);
            using var cone = Curtain.Polygon(
                new(x - 14, -40),
                new(x + 14, -40),
                new(foot + 130, Film.Height),
                new(foot - 130, Film.Height)
            );
            canvas.DrawPath(cone, paint);
        }
    }

    /// <summary>One lamp above the middle, on a place of the floor.</summary>
    public static void Spot(SKCanvas canvas, float x, float floor)
    {
        const float reach = 210;
        var lamp = SKColor.Parse("#FFE9B8");
        using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen };
        using var cone = Curtain.Polygon(
            new(Film.Width / 2f - 20, -40),
            new(Film.Width / 2f + 20, -40),
            new(x + reach, floor),
            new(x - reach, floor)
        );
        paint.Shader = SKShader.CreateLinearGradient(
            new(0, -40),
            new(0, floor),
            [lamp.WithAlpha(150), lamp.WithAlpha(40)],
            SKShaderTileMode.Clamp
        );
        canvas.DrawPath(cone, paint);
        paint.Shader = null;
        paint.Color = lamp.WithAlpha(90);
        canvas.DrawOval(x, floor, reach, 34, paint);
    }

    /// <summary>Broad rays that turn slowly behind somebody.</summary>
    public static void Rays(SKCanvas canvas, float time, float x, float y, SKColor colour, byte strength = 60)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                new(x, y),
                900,
                [colour.WithAlpha(strength), colour.WithAlpha(0)],
                SKShaderTileMode.Clamp
            ),
        };
        for (var i = 0; i < 10; i++)
        {
            var a = i * MathF.Tau / 10 + time * .35f;
            using var ray = Curtain.Polygon(
                new(x, y),
                new(x + 1000 * MathF.Cos(a), y + 1000 * MathF.Sin(a)),
                new(x + 1000 * MathF.Cos(a + .3f), y + 1000 * MathF.Sin(a + .3f))
            );
            canvas.DrawPath(ray, paint);
        }
    }

    /// <summary>Strips of paper that tumble down in all the colours of the seven.</summary>
    public static void Confetti(SKCanvas canvas, float time, int count = 90)
    {
        var random = new Random(11);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < count; i++)
        {
            float depth = .5f + random.NextSingle(),
                speed = (90 + 120 * random.NextSingle()) * depth,
                x = random.NextSingle() * Film.Width,
                start = random.NextSingle() * 1.2f,
                turn = 2 + 5 * random.NextSingle();
            var fallen = (time - start) * speed * 2.2f - 30;
            if (fallen < -20 || fallen > Film.Height + 20)
                continue;
            canvas.Save();
            canvas.Translate(x + 26 * MathF.Sin(time * turn * .5f + i), fallen);
            canvas.RotateDegrees(50 * turn * time + i * 40);
            canvas.Scale(1, .25f + .75f * MathF.Abs(MathF.Sin(time * turn + i)));
            paint.Color = People.Colour(i % 7 + 1);
            canvas.DrawRect(-11 * depth, -6 * depth, 22 * depth, 12 * depth, paint);
            canvas.Restore();
        }
    }

    /// <summary>A person's sign, large and small, rising through the picture.</summary>
    public static void Signs(SKCanvas canvas, float time, string emblem, int count = 14)
    {
        var sprite = Assets.Sprite("icons/emblem-" + emblem)!;
        var random = new Random(7);
        for (var i = 0; i < count; i++)
        {
            float depth = random.NextSingle(),
                size = 26 + 84 * depth * depth,
                x = random.NextSingle() * Film.Width,
                y = (1.15f - (random.NextSingle() + time * (.12f + .3f * depth)) % 1.3f) * Film.Height;
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(25 * MathF.Sin(time * 1.5f + i * 2));
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(70 + 110 * (1 - depth))) };
            sprite.Draw(canvas, SKRect.Create(-size / 2, -size / 2, size, size), paint);
            canvas.Restore();
        }
    }

    public static void Flash(SKCanvas canvas, float part)
    {
        if (part <= .01f)
            return;
        using var white = new SKPaint { Color = new SKColor(0xFFFFF6DA).WithAlpha((byte)(255 * Math.Min(1, part))) };
        canvas.DrawRect(0, 0, Film.Width, Film.Height, white);
    }
}
