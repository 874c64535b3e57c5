namespace Pack;

using SkiaSharp;

/// <summary>The large shapes behind a skill, one for each temper. All follow the time since the burst.</summary>
sealed class SkillShapes(SKCanvas canvas, SKPoint centre, SKColor colour)
{
    const float Far = 1100;

    SKPaint Light(byte strength, float reach = Far) =>
        new()
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                centre,
                reach,
                [colour.WithAlpha(strength), colour.WithAlpha((byte)(strength / 2)), colour.WithAlpha(0)],
                [0, .5f, 1],
                SKShaderTileMode.Clamp
            ),
        };

    SKPaint Line(float width, float part) =>
        new()
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            Color = colour.WithAlpha((byte)(255 * Math.Clamp(part, 0, 1))),
        };

    SKPoint At(float angle, float away) => new(centre.X + away * MathF.Cos(angle), centre.Y + away * MathF.Sin(angle));

    /// <summary>Opens fast and goes on slowly.</summary>
    static float Open(float time, float speed = 6) => 1 - MathF.Exp(-time * speed);

    void Ray(float angle, float width, float from, SKPaint paint)
    {
        using var ray = Curtain.Polygon(At(angle, from), At(angle - width, Far), At(angle + width, Far));
        canvas.DrawPath(ray, paint);
    }

    /// <summary>Pride: a sun with thin rays and a crown of lines.</summary>
    public void Sun(float time)
    {
        using var paint = Light(230);
        const int count = 32;
        for (var i = 0; i < count; i++)
            Ray(i * MathF.Tau / count + time * .12f, i % 2 == 0 ? .052f : .022f, 150, paint);
        using var disc = new SKPaint { IsAntialias = true, Color = colour.WithAlpha(70) };
        canvas.DrawCircle(centre, 300 * Open(time, 9), disc);
        using var thin = Line(4, .9f);
        canvas.DrawCircle(centre, 300 * Open(time, 9), thin);
        canvas.DrawCircle(centre, 330 * Open(time, 6), thin);
    }

    /// <summary>Greed: rings of a coin that grow, edge notched.</summary>
    public void Rings(float time, float again)
    {
        using var fill = new SKPaint { IsAntialias = true, Color = colour.WithAlpha(60) };
        canvas.DrawCircle(centre, 330 * Open(time, 9) + 24 * again, fill);
        for (var ring = 0; ring < 4; ring++)
        {
            using var line = Line(ring == 1 ? 22 : 5, .75f - .15f * ring);
            if (ring == 1)
                line.PathEffect = SKPathEffect.CreateDash([16, 14], time * 60);
            canvas.DrawCircle(centre, (270 + 90 * ring) * Open(time, 8 - ring) + 30 * again * ring, line);
        }
    }

    /// <summary>Envy: a mirror breaks.</summary>
    public void Shards(float time, float again)
    {
        var random = new Random(4);
        for (var i = 0; i < 15; i++)
        {
            float a = i * MathF.Tau / 15 + .2f * random.NextSingle(),
                b = (i + 1) * MathF.Tau / 15 + .2f * random.NextSingle(),
                apart = (30 + 50 * random.NextSingle()) * Open(time, 5) + 30 * again,
                middle = (a + b) / 2,
                inner = 90 + 160 * random.NextSingle();
            var off = new SKPoint(apart * MathF.Cos(middle), apart * MathF.Sin(middle));
            using var shard = Curtain.Polygon(At(middle, inner) + off, At(a, Far) + off, At(b, Far) + off);
            using var glass = new SKPaint
            {
                IsAntialias = true,
                BlendMode = SKBlendMode.Screen,
                Color = colour.WithAlpha((byte)(20 + i * 5 % 4 * 30)),
            };
            canvas.DrawPath(shard, glass);
            using var edge = Line(3, .75f);
            canvas.DrawPath(shard, edge);
        }
    }

    /// <summary>Wrath: jagged bolts strike anew on each beat.</summary>
    public void Bolts(float time, float again)
    {
        using var paint = Light(255);
        paint.BlendMode = SKBlendMode.SrcOver;
        var random = new Random(again > .05f ? 9 : 3);
        for (var i = 0; i < 12; i++)
        {
            float angle = i * MathF.Tau / 12 + .3f * random.NextSingle(),
                width = .05f + .05f * random.NextSingle(),
                reach = Far * Open(time, 12);
            using var bolt = Curtain.Polygon(
                At(angle, 120),
                At(angle + width, reach * .42f),
                At(angle + width * .25f, reach * .4f),
                At(angle + width * 1.6f, reach),
                At(angle - width * .6f, reach * .5f),
                At(angle + width * .1f, reach * .52f)
            );
            canvas.DrawPath(bolt, paint);
        }
    }

    /// <summary>Lust: ribbons swing across the stage.</summary>
    public void Ribbons(float time)
    {
        for (var band = 0; band < 5; band++)
        {
            using var builder = new SKPathBuilder();
            float y = 90 + band * 130,
                reach = (Film.Width + 300) * Open(time * (1 - .1f * band), 4);
            var head = reach - 150;
            builder.MoveTo(-150, y);
            for (float x = -150; x <= head; x += 24)
                builder.LineTo(x, Wave(x, band) + y);
            // It runs out into a point.
            for (var x = head; x >= -150; x -= 24)
                builder.LineTo(
                    x,
                    Wave(x, band) + y + (44 + 26 * MathF.Sin(x * .006f + time * 2 + band)) * Math.Min(1, (head - x) / 420)
                );
            builder.Close();
            using var path = builder.Detach();
            using var paint = new SKPaint
            {
                IsAntialias = true,
                BlendMode = SKBlendMode.Screen,
                Color = colour.WithAlpha((byte)(150 - 18 * band)),
            };
            canvas.DrawPath(path, paint);
        }
        float Wave(float x, int band) => 62 * MathF.Sin(x * .0052f + time * 1.7f + band * 1.4f);
    }

    /// <summary>Gluttony: round things swell and bounce.</summary>
    public void Bubbles(float time, float again)
    {
        var random = new Random(6);
        for (var i = 0; i < 26; i++)
        {
            float angle = random.NextSingle() * MathF.Tau,
                away = 180 + 560 * random.NextSingle(),
                size = 34 + 90 * random.NextSingle(),
                t = Math.Max(0, time - .012f * i);
            // It swells past its size and settles.
            var swollen = 1 - MathF.Exp(-t * 7) * MathF.Cos(t * 16) + .25f * again;
            using var paint = new SKPaint
            {
                IsAntialias = true,
                BlendMode = SKBlendMode.Screen,
                Color = colour.WithAlpha((byte)(60 + i % 4 * 30)),
            };
            canvas.DrawCircle(At(angle, away * Open(t, 9)), size * swollen, paint);
        }
    }

    /// <summary>Sloth: a moon, and slow rings on dark water.</summary>
    public void Ripples(float time)
    {
        using var moon = new SKPaint { IsAntialias = true, Color = colour.WithAlpha(120) };
        canvas.DrawCircle(centre.X, centre.Y - 20, 290 * Open(time, 3.5f), moon);
        for (var ring = 0; ring < 6; ring++)
        {
            var way = (time * .34f + ring / 6f) % 1;
            using var line = Line(3 + 5 * way, .8f * (1 - way) * Open(time, 3));
            canvas.DrawCircle(centre.X, centre.Y - 20, 290 + 460 * way, line);
        }
    }
}
