namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>Paints that turn the colours of a whole layer.</summary>
static class Filters
{
    public static readonly SKPaint Gray = Make(
        .299f,
        .587f,
        .114f,
        0,
        0,
        .299f,
        .587f,
        .114f,
        0,
        0,
        .299f,
        .587f,
        .114f,
        0,
        0,
        0,
        0,
        0,
        1,
        0
    );

    public static readonly SKPaint Sepia = Make(
        .393f,
        .769f,
        .189f,
        0,
        0,
        .349f,
        .686f,
        .168f,
        0,
        0,
        .272f,
        .534f,
        .131f,
        0,
        0,
        0,
        0,
        0,
        1,
        0
    );

    public static readonly SKPaint Light = new() { BlendMode = SKBlendMode.Plus };

    /// <summary>Leaves of what is there only what the layer covers.</summary>
    public static readonly SKPaint Inside = new() { BlendMode = SKBlendMode.DstIn };

    static SKPaint Make(params ReadOnlySpan<float> matrix) => new() { ColorFilter = SKColorFilter.CreateColorMatrix(matrix) };
}

/// <summary>A sheet of fine grain that lies elsewhere in every frame.</summary>
static class Grain
{
    const int Size = 256;
    static SKPaint? paint;

    public static void Draw(in DrawTarget target, float width, float height, float strength)
    {
        paint ??= Make();
        paint.Color = SKColors.White.WithAlpha((byte)(strength * 255));
        // A fixed walk over the sheet: tests see the same grain in the same frame.
        var step = (int)(Clock.Frame % 1021);
        float x = step * 97 % Size,
            y = step * 61 % Size;
        var canvas = target.Canvas;
        canvas.SetMatrix(DrawList.ToSkia(Matrix3x2.CreateTranslation(-x, -y) * target.View));
        canvas.DrawRect(x, y, width, height, paint);
        canvas.SetMatrix(DrawList.ToSkia(target.View));
    }

    static SKPaint Make()
    {
        var random = new Random(7);
        using var sheet = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var pixels = new SKColor[Size * Size];
        for (var i = 0; i < pixels.Length; i++)
        {
            var value = random.Next(-110, 111);
            var shade = value < 0 ? (byte)0 : (byte)255;
            pixels[i] = new(shade, shade, shade, (byte)Math.Abs(value));
        }
        sheet.Pixels = pixels;
        using var image = SKImage.FromBitmap(sheet);
        return new()
        {
            Shader = image.ToShader(
                SKShaderTileMode.Repeat,
                SKShaderTileMode.Repeat,
                new SKSamplingOptions(SKFilterMode.Nearest)
            ),
        };
    }
}
