using Engine;
using SkiaSharp;

namespace Pack;

/// <summary>A place as film sees it: two depths that shift against each other while the camera moves.</summary>
sealed class Stage : IDisposable
{
    readonly SKImage _far, _near;

    public Stage(string place)
    {
        SKImage Flatten(params string[] layers)
        {
            using var surface = SKSurface.Create(Svg.Info(1750, 1000));
            foreach (string layer in layers)
                if (Assets.Has($"backgrounds/{place}/{layer}", AssetKind.Sprite)) Assets.Sprite($"backgrounds/{place}/{layer}")!.Draw(surface.Canvas, SKRect.Create(1750, 1000));
            return surface.Snapshot();
        }
        (_far, _near) = (Flatten("sky", "far", "mid"), Flatten("near", "light", "front"));
    }

    /// <summary>The camera looks at a point of the picture; what stands between the two depths is drawn by <paramref name="between"/>.</summary>
    public void Draw(SKCanvas canvas, float x, float y, float zoom, Action? between = null)
    {
        Draw(canvas, _far, x, y, zoom, .7f);
        between?.Invoke();
        Draw(canvas, _near, x, y, zoom, 1);
    }

    static void Draw(SKCanvas canvas, SKImage image, float x, float y, float zoom, float depth)
    {
        float scale = Film.Height / 750f * zoom, left = Film.Width / 2f - (875 + (x - 875) * depth) * scale, top = Film.Height / 2f - (500 + (y - 500) * depth) * scale;
        left = Math.Clamp(left, Film.Width - 1750 * scale, 0);
        top = Math.Clamp(top, Film.Height - 1000 * scale, 0);
        canvas.DrawImage(image, SKRect.Create(left, top, 1750 * scale, 1000 * scale), new SKSamplingOptions(SKFilterMode.Linear));
    }

    public void Dispose()
    {
        _far.Dispose();
        _near.Dispose();
    }
}
