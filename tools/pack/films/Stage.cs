namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>A place as film sees it: depths that shift against each other while the camera moves.</summary>
sealed class Stage
{
    static readonly string[][] usual =
    [
        ["sky", "far", "mid"],
        ["near", "light", "front"],
    ];

    // Layers are kept at about the size they are shown in.
    const float KeptShare = .88f;

    readonly SKImage[] layers;

    public Stage(string place, params string[][] depths)
        : this(place, Film.UsualScale, depths) { }

    public Stage(string place, float filmScale, params string[][] depths) =>
        layers = [.. (depths.Length == 0 ? usual : depths).Select(layers => Flatten(place, layers, KeptShare * filmScale))];

    /// <summary>For a film as sharp as the screen: drawn from the source, at the size in which the camera comes to show it.</summary>
    public Stage(Source source, string place, float zoom, params string[][] depths)
        : this(source.Drawing($"backgrounds/{place}.svg"), zoom, depths) { }

    public Stage(Svg drawing, float zoom, params string[][] depths) =>
        layers = [.. (depths.Length == 0 ? usual : depths).Select(layers => Picture(drawing.Draw(SizeAt(zoom), layers)))];

    public static SKImage Picture(Drawing drawing)
    {
        using var pixels = drawing.Pixels;
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>Pixels to a unit of the place, in a film at full size.</summary>
    public static float SizeAt(float zoom) => Film.Height / 750f * zoom;

    static SKImage Flatten(string place, string[] layers, float kept)
    {
        using var large = SKSurface.Create(Svg.Info(1750, 1000));
        foreach (var layer in layers)
            if (Assets.Has($"backgrounds/{place}/{layer}", AssetKind.Sprite))
                Assets.Sprite($"backgrounds/{place}/{layer}")!.Draw(large.Canvas, SKRect.Create(1750, 1000));
        using var whole = large.Snapshot();
        using var small = SKSurface.Create(Svg.Info((int)MathF.Round(1750 * kept), (int)MathF.Round(1000 * kept)));
        small.Canvas.DrawImage(
            whole,
            SKRect.Create(1750 * kept, 1000 * kept),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        return small.Snapshot();
    }

    /// <summary>
    /// The camera looks at a point of the picture; <paramref name="between"/> draws what stands behind the layer with the
    /// given number, in the units of that depth if asked to.
    /// </summary>
    public void Draw(SKCanvas canvas, float x, float y, float zoom, Action<int>? between = null)
    {
        for (var i = 0; i < this.layers.Length; i++)
        {
            if (i > 0)
                between?.Invoke(i);
            var place = Place(x, y, zoom, this.layers.Length == 1 ? 1 : .7f + .3f * i / (this.layers.Length - 1));
            canvas.DrawImage(this.layers[i], place, new SKSamplingOptions(SKFilterMode.Linear));
        }
    }

    /// <summary>Where the whole picture lies at a depth, 1 the nearest.</summary>
    public static SKRect Place(float x, float y, float zoom, float depth)
    {
        float scale = SizeAt(zoom),
            left = Film.Width / 2f - (875 + (x - 875) * depth) * scale,
            top = Film.Height / 2f - (500 + (y - 500) * depth) * scale;
        return SKRect.Create(
            Math.Clamp(left, Film.Width - 1750 * scale, 0),
            Math.Clamp(top, Film.Height - 1000 * scale, 0),
            1750 * scale,
            1000 * scale
        );
    }
}
