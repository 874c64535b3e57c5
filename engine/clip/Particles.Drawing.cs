namespace Engine;

using System.Numerics;
using SkiaSharp;

public sealed partial class Particles
{
    SKRect[] sources = [];
    SKRotationScaleMatrix[] places = [];
    SKColor[] tints = [];

    protected internal override Rect? DrawnArea
    {
        get
        {
            if (count == 0)
                return default(Rect);
            var sprite = texture ?? Dot;
            var radius = new Vector2(sprite.Source.Width, sprite.Source.Height).Length() / 2 * ScaleOf(sprite);
            var min = new Vector2(float.MaxValue);
            var max = new Vector2(float.MinValue);
            foreach (ref readonly var piece in pieces.AsSpan(0, count))
            {
                var reach = new Vector2(Math.Abs(radius * piece.Size * Along(scales, piece.Age / piece.Life)));
                min = Vector2.Min(min, piece.Place - reach);
                max = Vector2.Max(max, piece.Place + reach);
            }
            return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        }
    }

    /// <summary>All pieces in one call. Those that do not live are drawn with size 0, so that the arrays can stay.</summary>
    protected internal override void Draw(Painter painter)
    {
        if (count == 0)
            return;
        var sprite = texture ?? Dot;
        if (sources.Length != pieces.Length)
        {
            sources = new SKRect[pieces.Length];
            places = new SKRotationScaleMatrix[pieces.Length];
            tints = new SKColor[pieces.Length];
        }
        var width = sprite.Source.Width;
        var height = sprite.Source.Height;
        var rect = Node.Rect;
        var perSize = ScaleOf(sprite);
        for (var i = 0; i < pieces.Length; i++)
        {
            if (i >= count)
            {
                places[i] = default;
                continue;
            }
            ref readonly var piece = ref pieces[i];
            var share = piece.Age / piece.Life;
            var scale = piece.Size * perSize * Along(scales, share);
            sources[i] = sprite.Source;
            places[i] = SKRotationScaleMatrix.Create(
                scale,
                -piece.Turn * (MathF.PI / 180),
                piece.Place.X - rect.X,
                rect.Top - piece.Place.Y,
                width / 2f,
                height / 2f
            );
            tints[i] = (ColorAt(share) * color).ToSkia(painter.Alpha);
        }
        DrawPieces(painter, sprite.Texture, sources, places, tints);
    }

    /// <summary>From the picture's pixels to a piece of size 1.</summary>
    float ScaleOf(Sprite sprite) => unit / Math.Max(sprite.Size.Width, sprite.Size.Height) / sprite.Resolution;

    internal static void DrawPieces(
        Painter painter,
        Texture texture,
        SKRect[] sources,
        SKRotationScaleMatrix[] places,
        SKColor[] tints
    )
    {
        var paint = painter.Paint;
        paint.Shader = null;
        paint.Style = SKPaintStyle.Fill;
        paint.Color = SKColors.White;
        painter.Canvas.DrawAtlas(
            Uploads.OnCard(texture.Image),
            sources,
            places,
            tints,
            SKBlendMode.Modulate,
            new SKSamplingOptions(SKFilterMode.Linear),
            paint
        );
    }

    static float Along(float[] steps, float share)
    {
        if (steps.Length < 2)
            return steps.Length == 0 ? 1 : steps[0];
        var at = share * (steps.Length - 1);
        var i = Math.Min((int)at, steps.Length - 2);
        return steps[i] + (steps[i + 1] - steps[i]) * (at - i);
    }

    Color ColorAt(float share)
    {
        if (colors.Length < 2)
            return colors.Length == 0 ? Color.White : colors[0];
        var at = share * (colors.Length - 1);
        var i = Math.Min((int)at, colors.Length - 2);
        return Color.Lerp(colors[i], colors[i + 1], at - i);
    }

    static Sprite Dot => field ??= MakeDot();

    static Sprite MakeDot()
    {
        using var surface = SKSurface.Create(new SKImageInfo(16, 16));
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.DrawCircle(8, 8, 7, paint);
        return new("dot", new Texture("dot", surface.Snapshot()));
    }
}
