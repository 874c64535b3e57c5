namespace Engine;

using SkiaSharp;

/// <summary>Shows a part of a texture, or of any image made at run time.</summary>
public class RawPicture : Graphic
{
    [Field]
    internal Texture? texture;

    [Field]
    internal Rect uv = new(0, 0, 1, 1);

    [Field]
    internal bool repeat;

    [Field]
    internal float radius;

    Tinting tinting;
    SKImage? image,
        shaded;
    SKShader? shader;
    bool shadedRepeat;
    SKSamplingOptions shadedSampling;

    public RawPicture() => touch = true;

    public Texture? Texture
    {
        get => texture;
        set => texture = value;
    }

    /// <summary>Takes the texture's place: a captured screen, a film's frame. Its owner disposes it.</summary>
    public SKImage? Image
    {
        get => image;
        set => image = value;
    }

    /// <summary>The part that is shown, as shares of the texture from its lower left corner.</summary>
    public Rect uvRect
    {
        get => uv;
        set => uv = value;
    }

    /// <summary>Beyond its edges the texture begins again; else its outermost pixels go on.</summary>
    public bool Repeat
    {
        get => repeat;
        set => repeat = value;
    }

    /// <summary>Rounds the corners, in layout units.</summary>
    public float Radius
    {
        get => radius;
        set => radius = value;
    }

    protected internal override Rect? DrawnArea => image == null && texture == null ? default(Rect) : Node.Rect;

    internal override Texture? HeldTexture => texture;

    protected internal override int Look =>
        HashCode.Combine(image, texture, texture?.Copies, color, Tint, uv, repeat, radius) | 1;

    protected internal override void Draw(Painter painter)
    {
        if (painter.Size.X <= 0 || painter.Size.Y <= 0 || (image ?? TextureAt(painter)) is not { } shown)
            return;
        var canvas = painter.Canvas;
        var paint = painter.Paint;
        tinting.Apply(paint, color * Tint, painter.Alpha);
        var part = new SKRect(uv.X * shown.Width, (1 - uv.Top) * shown.Height, uv.Right * shown.Width, (1 - uv.Y) * shown.Height);
        var sampling = image == null ? Painter.Smooth : painter.Sampling(Math.Abs(part.Width), painter.Size.X);
        if (radius <= 0 && uv is { X: >= 0, Y: >= 0, Right: <= 1, Top: <= 1, Width: > 0, Height: > 0 })
            canvas.DrawImage(shown, part, SKRect.Create(painter.Size.X, painter.Size.Y), sampling, paint);
        else if (part.Width != 0 && part.Height != 0)
        {
            // The canvas moves, not the shader: a texture that runs each frame needs no new one.
            canvas.Save();
            var scale = new SKSize(painter.Size.X / part.Width, painter.Size.Y / part.Height);
            canvas.Scale(scale.Width, scale.Height);
            canvas.Translate(-part.Left, -part.Top);
            paint.Shader = ShaderOf(shown, radius > 0 ? sampling : Painter.Smooth);
            if (radius > 0)
                canvas.DrawRoundRect(part.Standardized, radius / Math.Abs(scale.Width), radius / Math.Abs(scale.Height), paint);
            else
                canvas.DrawRect(part.Standardized, paint);
            paint.Shader = null;
            canvas.Restore();
        }
        paint.ColorFilter = null;
    }

    SKImage? TextureAt(Painter painter) =>
        texture == null
            ? null
            : Uploads.OnCard(texture.AtScale(painter.Size.X * painter.PixelScale / Math.Abs(uv.Width * texture.Width)));

    SKShader ShaderOf(SKImage shown, SKSamplingOptions sampling)
    {
        if (shader != null && shaded == shown && shadedRepeat == repeat && shadedSampling == sampling)
            return shader;
        shader?.Dispose();
        var beyond = repeat ? SKShaderTileMode.Repeat : SKShaderTileMode.Clamp;
        shaded = shown;
        shadedRepeat = repeat;
        shadedSampling = sampling;
        shader = shown.ToShader(beyond, beyond, sampling);
        return shader;
    }

    protected internal override void OnDestroy()
    {
        shader?.Dispose();
        tinting.Dispose();
        shader = null;
    }
}
