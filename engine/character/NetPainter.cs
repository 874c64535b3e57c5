using SkiaSharp;

namespace Engine;

/// <summary>Draws a net of triangles out of one texture with a single call.</summary>
sealed class NetPainter
{
    // Much reduced, one of the smaller copies serves: it neither flickers nor costs the reading of the large one.
    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear), Small = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    readonly SKPaint _paint = new(), _fade = new();
    SKVertices? _net;
    SKImage? _image;
    Color _tint = Color.White;
    bool _small;

    public void SetNet(SKPoint[] corners, SKPoint[] pixels, SKColor[]? colors, ushort[] indices)
    {
        _net?.Dispose();
        _net = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, pixels, colors, indices);
    }

    /// <summary>Draws it; <paramref name="resolution"/> is pixels of the texture per unit, <paramref name="bounds"/> holds all corners.</summary>
    public void Draw(SKCanvas canvas, Texture texture, float resolution, SKRect bounds, Color color)
    {
        var m = canvas.TotalMatrix;
        var image = texture.Image;
        bool small = MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY) < resolution * .6f;
        if (image != _image || small != _small)
        {
            (_image, _small) = (image, small);
            _paint.Shader?.Dispose();
            _paint.Shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, small ? Small : Smooth);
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
        if (color.A < 1) canvas.Restore();
    }
}
