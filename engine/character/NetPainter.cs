namespace Engine;

using SkiaSharp;

/// <summary>Draws a net of triangles out of one texture with a single call.</summary>
sealed class NetPainter
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    /// <summary>An eighth: beyond, neighbours in the texture would mix.</summary>
    public const int Smallest = 3;

    readonly SKPaint paint = new(),
        fade = new();
    SKVertices? net;
    SKImage? image;
    Color tint = Color.White;
    int halvings;

    public void SetNet(SKPoint[] corners, SKPoint[] pixels, SKColor[]? colors, ushort[] indices)
    {
        net?.Dispose();
        net = SKVertices.CreateCopy(SKVertexMode.Triangles, corners, pixels, colors, indices);
    }

    /// <summary>Draws it; <paramref name="resolution"/> is pixels of the texture per unit, <paramref name="bounds"/> holds all corners.</summary>
    /// <param name="staysSmall">Its size hardly changes: a small one needs but a small copy of the texture.</param>
    public void Draw(SKCanvas canvas, Texture texture, float resolution, SKRect bounds, Color color, bool staysSmall = false)
    {
        var m = canvas.TotalMatrix;
        var image = texture.Image;
        var scale = MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY) / resolution;
        // Much reduced, a smaller copy serves: it neither flickers nor costs the reading of the large one. Skia's own
        // smaller copies come as a whole set, which would hold up the frame that first shows somebody.
        var halvings = scale is <= 0 or >= .6f
            ? 0
            : Math.Clamp((int)(MathF.Log2(1 / scale) + (staysSmall ? 0 : .5f)), 0, Smallest);
        if (image != this.image || halvings != this.halvings)
        {
            this.image = image;
            this.halvings = halvings;
            paint.Shader?.Dispose();
            var copy = texture.Reduced(halvings);
            paint.Shader = Uploads
                .OnCard(copy)
                .ToShader(
                    SKShaderTileMode.Clamp,
                    SKShaderTileMode.Clamp,
                    smooth,
                    SKMatrix.CreateScale((float)image.Width / copy.Width, (float)image.Height / copy.Height)
                );
        }
        var tint = color with { A = 1 };
        if (tint != this.tint)
        {
            this.tint = tint;
            paint.ColorFilter?.Dispose();
            paint.ColorFilter = tint == Color.White ? null : SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate);
        }
        // Parts lie over each other, so fading has to work on the whole.
        if (color.A < 1)
        {
            fade.Color = SKColors.White.WithAlpha((byte)(color.A * 255 + .5f));
            canvas.SaveLayer(bounds, fade);
        }
        canvas.DrawVertices(net!, SKBlendMode.Modulate, paint);
        if (color.A < 1)
            canvas.Restore();
    }
}
