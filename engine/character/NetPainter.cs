using SkiaSharp;

namespace Engine;

/// <summary>Draws a net of triangles out of one texture with a single call.</summary>
sealed class NetPainter
{
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    /// <summary>An eighth: beyond, neighbours in the texture would mix.</summary>
    public const int Smallest = 3;

    readonly SKPaint _paint = new(),
        _fade = new();
    SKVertices? _net;
    SKImage? _image;
    Color _tint = Color.White;
    int _halvings;

    public void SetNet(SKPoint[] corners, SKPoint[] pixels, SKColor[]? colors, ushort[] indices)
    {
        _net?.Dispose();
        _net = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, pixels, colors, indices);
    }

    /// <summary>Draws it; <paramref name="resolution"/> is pixels of the texture per unit, <paramref name="bounds"/> holds all corners.</summary>
    /// <param name="staysSmall">Its size hardly changes: a small one needs but a small copy of the texture.</param>
    public void Draw(SKCanvas canvas, Texture texture, float resolution, SKRect bounds, Color color, bool staysSmall = false)
    {
        var m = canvas.TotalMatrix;
        var image = texture.Image;
        float scale = MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY) / resolution;
        // Much reduced, a smaller copy serves: it neither flickers nor costs the reading of the large one. Skia's own
        // smaller copies come as a whole set, which would hold up the frame that first shows somebody.
        int halvings = scale is <= 0 or >= .6f
            ? 0
            : Math.Clamp((int)(MathF.Log2(1 / scale) + (staysSmall ? 0 : .5f)), 0, Smallest);
        if (image != _image || halvings != _halvings)
        {
            _image = image;
            _halvings = halvings;
            _paint.Shader?.Dispose();
            var copy = texture.Reduced(halvings);
            _paint.Shader = Uploads
                .OnCard(copy)
                .ToShader(
                    SKShaderTileMode.Clamp,
                    SKShaderTileMode.Clamp,
                    Smooth,
                    SKMatrix.CreateScale((float)image.Width / copy.Width, (float)image.Height / copy.Height)
                );
        }
        var tint = color with { A = 1 };
        if (tint != _tint)
        {
            _tint = tint;
            _paint.ColorFilter?.Dispose();
            _paint.ColorFilter = tint == Color.White ? null : SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate);
        }
        // Parts lie over each other, so fading has to work on the whole.
        if (color.A < 1)
        {
            _fade.Color = SKColors.White.WithAlpha((byte)(color.A * 255 + .5f));
            canvas.SaveLayer(bounds, _fade);
        }
        canvas.DrawVertices(_net!, SKBlendMode.Modulate, _paint);
        if (color.A < 1)
            canvas.Restore();
    }
}
