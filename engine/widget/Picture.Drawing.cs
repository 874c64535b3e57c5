namespace Engine;

using SkiaSharp;

public partial class Picture
{
    /// <summary>More than any light around a sprite: a clipped bar keeps it on its other sides.</summary>
    const float Beyond = 200;

    Tinting tinting,
        rim;
    SKPath? wedge;
    (SKRect Rect, float Fill) wedgeOf;
    SKShader? tiles;
    Sprite? tiled,
        drawn;

    protected internal override void Draw(Painter painter)
    {
        var isPart = draw > PictureDraw.Tile && fill < 1;
        if (IsEmpty || isPart && fill <= 0)
            return;
        var canvas = painter.Canvas;
        var shown = Shown;
        if (!IsReady)
        {
            // The picture before it stays for the few frames that this takes.
            shown = drawn;
            if (shown is not { Texture.IsLoaded: true })
                return;
        }
        drawn = shown;
        var rect = SKRect.Create(painter.Size.X, painter.Size.Y);
        if (aspect && shown != null)
            rect = Fit(rect, shown.Size);
        // A bar with round ends grows instead of being cut.
        var grows = isPart && draw != PictureDraw.Round && shown is not { Slice.IsEmpty: true };
        if (grows)
            rect = Part(rect, 0);
        else if (isPart)
            Clip(canvas, rect);
        var both = color * Tint;
        if (shown != null)
        {
            if (outline.A > 0)
                DrawRim(painter, shown, rect);
            tinting.Apply(painter.Paint, both, painter.Alpha);
            DrawSprite(canvas, shown, rect, painter.Paint);
            painter.Paint.ColorFilter = null;
        }
        else
        {
            painter.Paint.Color = both.ToSkia(painter.Alpha);
            canvas.DrawRect(rect, painter.Paint);
        }
        if (isPart && !grows)
            canvas.Restore();
    }

    void DrawRim(Painter painter, Sprite shown, SKRect rect)
    {
        rim.Apply(painter.Paint, outline, painter.Alpha * color.A, SKBlendMode.SrcIn);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * (MathF.PI / 6));
            var moved = rect;
            moved.Offset(cos * outlineWidth, sin * outlineWidth);
            DrawSprite(painter.Canvas, shown, moved, painter.Paint);
        }
    }

    void DrawSprite(SKCanvas canvas, Sprite shown, SKRect rect, SKPaint paint)
    {
        if (draw == PictureDraw.Tile)
            DrawTiles(canvas, shown, rect, paint);
        else if (draw is PictureDraw.Slice or PictureDraw.Left or PictureDraw.Up)
            shown.DrawSliced(canvas, rect, paint);
        else
            shown.Draw(canvas, rect, paint);
    }

    SKRect Part(SKRect rect, float beyond) =>
        draw == PictureDraw.Left
            ? new(rect.Left - beyond, rect.Top - beyond, rect.Left + rect.Width * fill, rect.Bottom + beyond)
            : new(rect.Left - beyond, rect.Bottom - rect.Height * fill, rect.Right + beyond, rect.Bottom + beyond);

    void Clip(SKCanvas canvas, SKRect rect)
    {
        canvas.Save();
        if (draw != PictureDraw.Round)
        {
            canvas.ClipRect(Part(rect, Beyond), SKClipOperation.Intersect, true);
            return;
        }
        // The graphics card cuts along straight edges by itself, up to half a turn. Any other shape takes a mask, which is made anew each frame.
        var cutsRest = fill > .5f;
        if (wedge == null || wedgeOf != (rect, fill))
        {
            var (from, to) = cutsRest ? (fill, 1f) : (0f, fill);
            var reach = rect.Width + rect.Height + Beyond;
            using var builder = new SKPathBuilder();
            builder.MoveTo(rect.MidX, rect.MidY);
            for (var i = 0; i <= 2; i++)
            {
                var (sin, cos) = MathF.SinCos(float.Lerp(from, to, i / 2f) * MathF.Tau);
                builder.LineTo(rect.MidX + reach * sin, rect.MidY - reach * cos);
            }
            builder.Close();
            wedge?.Dispose();
            wedge = builder.Detach();
            wedgeOf = (rect, fill);
        }
        canvas.ClipPath(wedge, cutsRest ? SKClipOperation.Difference : SKClipOperation.Intersect, true);
    }

    static SKRect Fit(SKRect rect, SKSize size)
    {
        var scale = Math.Min(rect.Width / size.Width, rect.Height / size.Height);
        var w = size.Width * scale;
        var h = size.Height * scale;
        return SKRect.Create(rect.MidX - w / 2, rect.MidY - h / 2, w, h);
    }

    void DrawTiles(SKCanvas canvas, Sprite shown, SKRect rect, SKPaint paint)
    {
        if (tiled != shown)
        {
            tiles?.Dispose();
            // Clear margins are cut off in the texture but belong to the pattern.
            var pixels = shown.Resolution;
            using var surface = SKSurface.Create(
                new SKImageInfo((int)MathF.Round(shown.Size.Width * pixels), (int)MathF.Round(shown.Size.Height * pixels))
            );
            surface.Canvas.Scale(pixels);
            shown.Draw(surface.Canvas, SKRect.Create(shown.Size.Width, shown.Size.Height));
            using var one = surface.Snapshot();
            tiles = one.ToShader(
                SKShaderTileMode.Repeat,
                SKShaderTileMode.Repeat,
                new SKSamplingOptions(SKFilterMode.Linear),
                SKMatrix.CreateScale(1 / pixels, 1 / pixels)
            );
            tiled = shown;
        }
        paint.Shader = tiles;
        canvas.DrawRect(rect, paint);
        paint.Shader = null;
    }

    protected internal override void OnDestroy()
    {
        tiles?.Dispose();
        wedge?.Dispose();
        tinting.Dispose();
        rim.Dispose();
        tiles = null;
        tiled = null;
        wedge = null;
    }
}
