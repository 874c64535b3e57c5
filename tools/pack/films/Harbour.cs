namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The harbour of the title, alive: boats rock, the water glitters, lanterns sway, the lighthouse turns its light.</summary>
/// <param name="zoom">How near the camera comes.</param>
sealed class Harbour(Source source, float zoom)
{
    static readonly (float X, float Y, float Size, string Lantern)[] lanterns =
    [
        .. new[] { -1, 1 }.SelectMany(side =>
            new (float, float, float, string)[]
            {
                (927, 320, .92f, "round"),
                (832, 317, .8f, "jar"),
                (733, 319, .86f, "long"),
                (630, 328, .78f, "round"),
                (526, 343, .9f, "jar"),
                (424, 363, .82f, "long"),
                (323, 389, .74f, "round"),
            }.Select(l => (l.Item1 * side, l.Item2, l.Item3, l.Item4))
        ),
    ];

    readonly Stage stage = new(
        source,
        "title",
        zoom,
        ["sky", "clouds_high", "clouds_low", "far"],
        ["town", "water"],
        ["quay"],
        ["strings"]
    );
    readonly (SKImage Picture, SKRect Place)[] boats =
    [
        .. new[] { "boat", "sloop", "ship" }.Select(b => Boat(source, b, Stage.SizeAt(zoom))),
    ];

    static (SKImage, SKRect) Boat(Source source, string name, float size)
    {
        var drawing = source.Drawing("backgrounds/title.svg").Draw(size, name).Trim()!;
        var place = SKRect.Create(drawing.X / size, drawing.Y / size, drawing.Pixels.Width / size, drawing.Pixels.Height / size);
        return (Stage.Picture(drawing), place);
    }

    /// <param name="lamp">How bright the lighthouse is, 0 to 1.</param>
    /// <param name="lit">How many of the lanterns are lit, 0 to 1, from the outer ends on.</param>
    public void Draw(SKCanvas canvas, float time, float x, float y, float zoom, float lamp = 1, float lit = 1)
    {
        stage.Draw(canvas, x, y, zoom, layer =>
        {
            var place = Stage.Place(x, y, zoom, .7f + .3f * layer / 3);
            var scale = place.Width / 1750;
            canvas.Save();
            canvas.Translate(place.Left, place.Top);
            canvas.Scale(scale);
            if (layer == 1)
                Beam(canvas, time, lamp);
            if (layer == 2)
            {
                Glitter(canvas, time);
                Boats(canvas, time);
            }
            canvas.Restore();
        });
        var near = Stage.Place(x, y, zoom, 1);
        canvas.Save();
        canvas.Translate(near.Left, near.Top);
        canvas.Scale(near.Width / 1750);
        for (var i = 0; i < lanterns.Length; i++)
            Hang(canvas, time, lanterns[i], Math.Clamp(lit * 8 - i % 7, 0, 1));
        canvas.Restore();
    }

    static void Beam(SKCanvas canvas, float time, float lamp)
    {
        if (lamp <= 0)
            return;
        float turn = time * .55f + .4f,
            side = MathF.Cos(turn),
            towards = MathF.Sin(turn);
        canvas.Save();
        canvas.Translate(336, 576);
        canvas.RotateDegrees(-6 * MathF.Sign(side));
        canvas.Scale(1200 * side, 40 + 70 * MathF.Max(0, towards));
        using var cone = Curtain.Polygon(new(0, -.05f), new(1, -1), new(1, 1), new(0, .05f));
        using (
            var light = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateLinearGradient(
                    new(0, 0),
                    new(1, 0),
                    [new SKColor(255, 241, 207, (byte)(150 * lamp)), new SKColor(0x00FFF1CF)],
                    SKShaderTileMode.Clamp
                ),
            }
        )
            canvas.DrawPath(cone, light);
        canvas.Restore();
        var size = (40 + 130 * MathF.Pow(MathF.Max(0, towards), 6)) * (.4f + .6f * lamp);
        using var glow = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                new(336, 576),
                size,
                [
                    new SKColor(255, 247, 224, (byte)(255 * lamp)),
                    new SKColor(255, 217, 138, (byte)(90 * lamp)),
                    new SKColor(0x00FFD98A),
                ],
                [0, .35f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawCircle(336, 576, size, glow);
    }

    static void Glitter(SKCanvas canvas, float time)
    {
        var random = new Random(5);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < 70; i++)
        {
            float y = random.NextSingle(),
                x = (random.NextSingle() + random.NextSingle() - 1) * (i % 2 == 0 ? 180 + 120 * y : 860),
                length = 14 + 46 * random.NextSingle();
            var shine = MathF.Sin(time * (.7f + random.NextSingle()) + random.NextSingle() * 6.3f);
            if (shine <= 0)
                continue;
            paint.Color = new SKColor(255, 216, 154, (byte)((i % 2 == 0 ? 210 : 110) * shine));
            canvas.DrawRoundRect(875 + x - length / 2, 715 + 105 * y, length, 2 + 2 * y, 2, 2, paint);
        }
    }

    void Boats(SKCanvas canvas, float time)
    {
        var pivots = new (float X, float Y, float Turn, float Beat)[]
        {
            (.68f, .74f, 1.8f, 5.4f),
            (.3086f, .756f, 2, 6.2f),
            (.8354f, .752f, .8f, 8),
        };
        for (var i = 0; i < boats.Length; i++)
        {
            var (x, y, turn, beat) = pivots[i];
            canvas.Save();
            canvas.Translate(0, 2 * MathF.Sin(time * 3 / beat + i));
            canvas.RotateDegrees(turn * MathF.Sin(time * MathF.Tau / beat + i), x * 1750, y * 1000);
            canvas.DrawImage(boats[i].Picture, boats[i].Place, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Restore();
        }
    }

    static void Hang(SKCanvas canvas, float time, (float X, float Y, float Size, string Lantern) at, float lit)
    {
        canvas.Save();
        canvas.Translate(875 + at.X, 500 - at.Y);
        canvas.RotateDegrees(4 * MathF.Sin(time * 1.2f + at.X * .013f));
        canvas.Scale(at.Size);
        if (lit > 0)
        {
            var flicker = lit * (.85f + .15f * MathF.Sin(time * 5 + at.X));
            using var glow = new SKPaint
            {
                BlendMode = SKBlendMode.Screen,
                Shader = SKShader.CreateRadialGradient(
                    new(0, 34),
                    120,
                    [new SKColor(255, 205, 120, (byte)(170 * flicker)), new SKColor(0x00F2B65A)],
                    SKShaderTileMode.Clamp
                ),
            };
            canvas.DrawCircle(0, 34, 120, glow);
        }
        using var dim = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateBlendMode(
                new SKColor(0x2A, 0x1E, 0x46, (byte)(170 * (1 - lit))),
                SKBlendMode.SrcATop
            ),
        };
        var paper = Assets.Sprite("parts/lantern-" + at.Lantern)!;
        paper.Draw(canvas, SKRect.Create(-paper.Size.Width / 2, 0, paper.Size.Width, paper.Size.Height), dim);
        canvas.Restore();
    }
}
