namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

public sealed class StillLayerTests
{
    const int Size = 200;
    const float Seconds = 4;

    [Theory]
    [InlineData(StillMotion.Drift), InlineData(StillMotion.Fall), InlineData(StillMotion.Burst), InlineData(StillMotion.Sweep)]
    internal void Moves_but_never_jumps(StillMotion motion)
    {
        var white = new SKBitmap(20, 20);
        white.Erase(SKColors.White);
        var sprite = new Sprite("white", new Texture("white", SKImage.FromBitmap(white)));
        var layer = new StillLayer(sprite, new(20, 10), Seconds, .5f)
        {
            Motion = motion,
            Place = new(80, 80),
            Start = .3f,
        };
        const int frames = 60 * (int)Seconds * 2;
        byte[][] pictures = [.. Enumerable.Range(0, frames).Select(frame => Draw(layer, frame / 60f))];
        pictures.Zip(pictures.Skip(1), Difference).Max().ShouldBeLessThan(20 * 20 * 255 / 3);
        Difference(pictures[0], pictures[30]).ShouldBeGreaterThan(0);
    }

    static byte[] Draw(StillLayer layer, float time)
    {
        using var picture = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Alpha8));
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint();
        canvas.Clear(SKColors.Transparent);
        layer.Draw(canvas, Size, time, 1, paint);
        return picture.Bytes;
    }

    static int Difference(byte[] one, byte[] other) => one.Zip(other, (a, b) => Math.Abs(a - b)).Sum();
}
