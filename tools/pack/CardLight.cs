namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The light of a card: the rarer it is, the more of it.</summary>
sealed class CardLight(SKCanvas canvas, SKSize size, SKColor tint, string rarity, Random random)
{
    static readonly Dictionary<string, string> emblems = new()
    {
        ["tavrin"] = "crown",
        ["keddo"] = "key",
        ["pirro"] = "mirror",
        ["wendel"] = "flame",
        ["quorrin"] = "rose",
        ["grum"] = "apple",
        ["nemmet"] = "crescent",
    };

    float Width => size.Width;
    float Height => size.Height;

    int Rank =>
        rarity switch
        {
            "n" => 0,
            "r" => 1,
            "sr" => 2,
            "ssr" => 3,
            _ => 4,
        };

    /// <summary>Grades the place and lets light fall on the person from behind.</summary>
    public void Behind(string who, bool isAwakened)
    {
        Wash(new SKColor(0xFF1A0F38), SKBlendMode.SrcOver, .1f + .05f * Rank);
        Wash(tint, SKBlendMode.SoftLight, isAwakened ? .3f : .55f + .08f * Rank);
        if (Rank >= 2 && !isAwakened)
            Rays(9 + Rank * 3, .1f + .05f * Rank);
        if (Rank == 1 && !isAwakened)
            Cone();
        Glow(Width / 2, 330, 420 + 60 * Rank, .35f + .08f * Rank);
        if (Rank >= 3)
            Ring(330, isAwakened ? 350 : 330);
        if (Rank >= 3 && emblems.TryGetValue(who, out var emblem))
            Float(Assets.Sprite("icons/emblem-" + emblem)!, 8 + 5 * (Rank - 3) + (isAwakened ? 3 : 0));
    }

    /// <summary>Darkens the foot for the name, and lets things float before the person.</summary>
    public void Before()
    {
        using (
            var foot = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(
                    new(0, Height * .68f),
                    new(0, Height),
                    [new SKColor(0x00170F2A), new SKColor(0xE0170F2A)],
                    SKShaderTileMode.Clamp
                ),
            }
        )
            canvas.DrawRect(0, 0, Width, Height, foot);
        if (Rank >= 1)
            Sparks(6 + 8 * Rank);
    }

    void Wash(SKColor color, SKBlendMode mode, float part)
    {
        using var paint = new SKPaint { Color = color.WithAlpha((byte)(255 * Math.Min(1, part))), BlendMode = mode };
        canvas.DrawRect(0, 0, Width, Height, paint);
    }

    public void Glow(float x, float y, float radius, float part)
    {
        using var paint = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                new(x, y),
                radius,
                [Bright().WithAlpha((byte)(255 * part)), tint.WithAlpha((byte)(90 * part)), tint.WithAlpha(0)],
                [0, .45f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 0, Width, Height, paint);
    }

    /// <summary>Pale light behind a head, so that the face stands clear of a ground of its own colour.</summary>
    public void Halo(float x, float y, float radius, float part)
    {
        var pale = SKColor.Parse("#FFEFD2");
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                new(x, y),
                radius,
                [pale.WithAlpha((byte)(255 * part)), pale.WithAlpha((byte)(200 * part)), pale.WithAlpha(0)],
                [0, .5f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRect(0, 0, Width, Height, paint);
    }

    void Rays(int count, float part)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(
                new(Width / 2, 330),
                1050,
                [Bright().WithAlpha((byte)(255 * part * 2)), tint.WithAlpha((byte)(255 * part)), tint.WithAlpha(0)],
                [0, .4f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        var turn = random.NextSingle() * 360;
        for (var i = 0; i < count; i++)
        {
            float angle = turn + i * 360f / count,
                width = 180f / count * (.6f + .7f * random.NextSingle());
            using var ray = new SKPathBuilder();
            ray.MoveTo(Width / 2, 330);
            foreach (var side in new[] { -width / 2, width / 2 })
            {
                var a = (angle + side) * MathF.PI / 180;
                ray.LineTo(Width / 2 + 1400 * MathF.Cos(a), 330 + 1400 * MathF.Sin(a));
            }
            ray.Close();
            using var path = ray.Detach();
            canvas.DrawPath(path, paint);
        }
    }

    void Cone()
    {
        var x = Width * (.2f + .6f * random.NextSingle());
        using var light = new SKPathBuilder();
        light.MoveTo(x - 30, -40);
        light.LineTo(x + 30, -40);
        light.LineTo(Width / 2 + 430, Height);
        light.LineTo(Width / 2 - 430, Height);
        light.Close();
        using var path = light.Detach();
        using var paint = new SKPaint
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.Screen,
            ImageFilter = SKImageFilter.CreateBlur(18, 18),
            Shader = SKShader.CreateLinearGradient(
                new(x, 0),
                new(Width / 2, Height),
                [Bright().WithAlpha(120), Bright().WithAlpha(0)],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawPath(path, paint);
    }

    void Ring(float y, float radius)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 5,
            Color = Bright().WithAlpha(150),
            BlendMode = SKBlendMode.Screen,
        };
        canvas.DrawCircle(Width / 2, y, radius, paint);
        paint.StrokeWidth = 1.5f;
        canvas.DrawCircle(Width / 2, y, radius + 16, paint);
        if (Rank < 4)
            return;
        using var bead = new SKPaint { IsAntialias = true, Color = Bright().WithAlpha(220) };
        for (var i = 0; i < 24; i++)
            canvas.DrawCircle(
                Width / 2 + (radius + 16) * MathF.Cos(i * MathF.Tau / 24),
                y + (radius + 16) * MathF.Sin(i * MathF.Tau / 24),
                i % 3 == 0 ? 7 : 3.5f,
                bead
            );
    }

    /// <summary>Soft lights out of focus.</summary>
    public void Sparks(int count)
    {
        for (var i = 0; i < count; i++)
        {
            float depth = random.NextSingle(),
                size = 5 + 34 * depth * depth;
            using var paint = new SKPaint
            {
                IsAntialias = true,
                BlendMode = SKBlendMode.Screen,
                Color = (random.Next(3) == 0 ? tint : Bright()).WithAlpha((byte)(60 + 130 * (1 - depth))),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 1.5f + size * .14f),
            };
            // They gather at the sides; the person stays clear.
            float side = MathF.Pow(random.NextSingle(), 1.8f) * .3f,
                x = Width * (random.Next(2) == 0 ? side : 1 - side),
                y = random.NextSingle() * Height;
            canvas.DrawCircle(x, y, size, paint);
        }
    }

    void Float(Sprite emblem, int count)
    {
        for (var i = 0; i < count; i++)
        {
            float depth = random.NextSingle(),
                size = 46 + 90 * depth * depth;
            var side = i % 2 == 0 ? random.NextSingle() * .2f : .8f + random.NextSingle() * .2f;
            canvas.Save();
            canvas.Translate(side * Width, Height * (.05f + .9f * (i + random.NextSingle()) / count));
            canvas.RotateDegrees(random.Next(-40, 40));
            using var paint = new SKPaint
            {
                Color = SKColors.White.WithAlpha((byte)(235 - 90 * depth)),
                ImageFilter = depth > .35f ? SKImageFilter.CreateBlur(depth * 5, depth * 5) : null,
            };
            emblem.Draw(canvas, SKRect.Create(-size / 2, -size / 2, size, size), paint);
            canvas.Restore();
        }
    }

    SKColor Bright() =>
        new(
            (byte)(tint.Red + (255 - tint.Red) * .7f),
            (byte)(tint.Green + (247 - tint.Green) * .65f),
            (byte)(tint.Blue + (220 - tint.Blue) * .5f)
        );
}
