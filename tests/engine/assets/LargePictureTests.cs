namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class LargePictureTests
{
    const int Side = 700;

    /// <summary>A hill with soft edges below a clear sky, and a pale cloud: solid, mixed and empty cells.</summary>
    static byte[] Scenery()
    {
        using var picture = new SKBitmap(new SKImageInfo(Side, Side - 9, SKColorType.Bgra8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(
                new(0, 0),
                new(Side, Side),
                [SKColors.Orange, SKColors.Purple],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawCircle(350, 640, 310, paint);
        paint.Color = SKColors.White.WithAlpha(90);
        canvas.DrawOval(200, 120, 130, 40, paint);
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    [Theory]
    [InlineData(0, 1f, 255)]
    [InlineData(.4f, 1f, 255)]
    [InlineData(.4f, 1.37f, 255)]
    [InlineData(.4f, 1f, 130)]
    public void Drawn_in_parts_it_looks_as_if_drawn_whole(float shift, float scale, byte alpha)
    {
        var texture = Texture.Read("hill", Scenery())!;
        var sprite = new Sprite("hill", texture);
        texture.Net.ShouldNotBeNull();
        using var paint = new SKPaint
        {
            Color = SKColors.White.WithAlpha(alpha),
            ColorFilter = SKColorFilter.CreateBlendMode(SKColors.LightYellow, SKBlendMode.Modulate),
        };
        var to = SKRect.Create(-20 + shift, -30 + shift, texture.Width * scale, texture.Height * scale);

        using var parts = Draw(canvas => sprite.DrawParts(canvas, to, paint));
        using var whole = Draw(canvas =>
            canvas.DrawImage(texture.Image, SKRect.Create(texture.Width, texture.Height), to, Painter.ScaleBy(scale), paint)
        );
        var worst = parts.Bytes.Zip(whole.Bytes, (a, b) => Math.Abs(a - b)).Max();
        worst.ShouldBeLessThan(4);
    }

    [Fact]
    public void A_small_file_that_would_unpack_without_end_is_no_picture()
    {
        using var plain = new SKBitmap(new SKImageInfo(8192, 8192, SKColorType.Gray8, SKAlphaType.Opaque));
        var file = plain.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        file.Length.ShouldBeLessThan(1 << 20);
        Texture.Read("plain", file).ShouldBeNull();
    }

    static SKBitmap Draw(Action<SKCanvas> draw)
    {
        var picture = new SKBitmap(new SKImageInfo(600, 600, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.SteelBlue);
        draw(canvas);
        return picture;
    }

    [Fact]
    public void Pictures_that_are_small_or_all_see_through_are_drawn_whole()
    {
        static TextureNet? Net(int side, SKColor color)
        {
            using var picture = new SKBitmap(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Premul));
            picture.Erase(color);
            return Texture.Read("plain", picture.Encode(SKEncodedImageFormat.Png, 100).ToArray())!.Net;
        }
        Net(100, SKColors.Red).ShouldBeNull();
        Net(400, SKColors.Red.WithAlpha(90)).ShouldBeNull();
        Net(400, SKColors.Red).ShouldNotBeNull();
    }
}
