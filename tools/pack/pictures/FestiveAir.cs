namespace Pack;

using SkiaSharp;

/// <summary>What flies about: most of it far and small, the last few things near and large.</summary>
enum Air
{
    None,
    Petals,
    Lights,
    Confetti,

    /// <summary>Bursts in the sky, and confetti.</summary>
    Fireworks,
}

/// <summary>Fills the air of a picture.</summary>
sealed class FestiveAir(SKCanvas canvas, SKSize size, Random random)
{
    /// <summary>How much of it is far.</summary>
    const float Far = .68f;

    static readonly SKColor gold = SKColor.Parse("#FFC65C"),
        pale = SKColor.Parse("#FFF3CF");

    static readonly string[] petals = ["#FF9DB4", "#FFC4CF", "#FFE3DC"];

    public void Draw(Air air)
    {
        DrawFar(air);
        DrawNear(air);
    }

    /// <summary>What is seen behind a person.</summary>
    public void DrawFar(Air air)
    {
        if (air == Air.Fireworks)
            DrawBursts();
        Draw(air, isNear: false);
    }

    /// <summary>What flies before a person, whose face stays clear.</summary>
    public void DrawNear(Air air) => Draw(air, isNear: true);

    void Draw(Air air, bool isNear)
    {
        var count =
            air == Air.None ? 0
            : air == Air.Lights ? 70
            : 90;
        var far = (int)MathF.Ceiling(count * Far);
        for (var i = isNear ? far : 0; i < (isNear ? count : far); i++)
        {
            float near = MathF.Pow((float)i / count, 6),
                x = random.NextSingle();
            if (isNear)
                x = x < .5f ? x * .36f : 1 - (1 - x) * .36f;
            canvas.Save();
            canvas.Translate(x * size.Width, random.NextSingle() * size.Height);
            if (air != Air.Lights)
                canvas.RotateDegrees(random.Next(360));
            DrawPiece(air, i, near);
            canvas.Restore();
        }
    }

    /// <summary>One thing, at the canvas's own middle; the nearer it is, the larger and the less sharp.</summary>
    public void DrawPiece(Air air, int index, float near)
    {
        if (air == Air.Lights)
        {
            DrawLight(2.5f + 9 * near);
            return;
        }
        using var paint = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = near > .3f ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3 * near) : null,
        };
        if (air == Air.Petals)
            DrawPetal(9 + 34 * near, SKColor.Parse(petals[index % petals.Length]), paint);
        else
            DrawPaper(9 + 26 * near, People.Colour(index % People.Students + 1), paint);
    }

    void DrawLight(float radius)
    {
        using var glow = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                default,
                radius * 5,
                [gold.WithAlpha(190), gold.WithAlpha(50), gold.WithAlpha(0)],
                [0, .35f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawCircle(0, 0, radius * 5, glow);
        using var core = new SKPaint { IsAntialias = true, Color = pale };
        canvas.DrawCircle(0, 0, radius * .7f, core);
    }

    void DrawPetal(float length, SKColor colour, SKPaint paint)
    {
        paint.Color = colour;
        using var petal = new SKPathBuilder();
        petal.MoveTo(-length, 0);
        petal.QuadTo(0, -length * .9f, length, 0);
        petal.QuadTo(0, length * .45f, -length, 0);
        using var path = petal.Detach();
        canvas.DrawPath(path, paint);
    }

    void DrawPaper(float length, SKColor colour, SKPaint paint)
    {
        paint.Color = colour;
        canvas.DrawRect(-length, -length * .35f, 2 * length, length * .7f, paint);
    }

    void DrawBursts()
    {
        foreach (var (index, burst) in PlaceBursts(size, random).Index())
        {
            canvas.Save();
            canvas.Translate(burst.X, burst.Y);
            DrawBurst(burst.Radius, index);
            canvas.Restore();
        }
    }

    /// <summary>Every second one is golden.</summary>
    public void DrawBurst(float radius, int index)
    {
        var colour = index % 2 == 0 ? gold : People.Colour(random.Next(People.Students) + 1);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Screen,
            StrokeWidth = 5,
            StrokeCap = SKStrokeCap.Round,
            Shader = SKShader.CreateRadialGradient(
                default,
                radius,
                [colour.WithAlpha(0), colour.WithAlpha(170), pale],
                [.1f, .6f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.RotateDegrees(random.Next(360));
        const int rays = 26;
        for (var i = 0; i < rays; i++)
        {
            var end = i % 2 == 0 ? radius : radius * .72f;
            canvas.RotateDegrees(360f / rays);
            canvas.DrawLine(end * .3f, 0, end, 0, paint);
            canvas.DrawCircle(end, 0, 5, paint);
        }
    }

    /// <summary>Somewhere in the sky, on both sides of the person in the middle, and apart from each other.</summary>
    public static List<(float X, float Y, float Radius)> PlaceBursts(SKSize size, Random random)
    {
        const int tries = 60;
        var bursts = new List<(float X, float Y, float Radius)>();
        for (var i = 0; i < tries; i++)
        {
            float side = i % 2 == 0 ? -1 : 1,
                x = size.Width / 2 + side * float.Lerp(.2f * size.Height, size.Width / 2, random.NextSingle()),
                y = float.Lerp(.06f, .44f, random.NextSingle()) * size.Height,
                radius = float.Lerp(.19f, .08f, random.NextSingle()) * size.Height;
            if (bursts.TrueForAll(other => SKPoint.Distance(new(x, y), new(other.X, other.Y)) > radius + other.Radius))
                bursts.Add((x, y, radius));
        }
        return bursts;
    }
}
