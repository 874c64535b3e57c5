namespace Engine;

using SkiaSharp;

/// <summary>A rounded surface lit from above: the ground of panels and buttons that need no content packages.</summary>
sealed class Plate : Graphic
{
    [Field]
    internal float radius = 24;

    [Field]
    internal Color lower = Color.Black,
        line = Color.Clear;

    public float Radius
    {
        get => radius;
        set => radius = value;
    }

    /// <summary>The colour runs down to this one.</summary>
    public Color Lower
    {
        get => lower;
        set => lower = value;
    }
    public Color Line
    {
        get => line;
        set => line = value;
    }

    protected internal override Rect? DrawnArea => Node.Rect;
    protected internal override int Look => HashCode.Combine(Color, Tint, lower, line, radius) | 1;

    protected internal override void Draw(Painter painter)
    {
        var paint = painter.Paint;
        var upper = Color * Tint;
        var below = lower * Tint;
        var area = SKRect.Create(painter.Size.X, painter.Size.Y);
        var round = Math.Min(radius, Math.Min(area.Width, area.Height) / 2);
        using (
            var shader = SKShader.CreateLinearGradient(
                new(0, 0),
                new(0, area.Height),
                [upper.ToSkia(painter.Alpha), below.ToSkia(painter.Alpha)],
                SKShaderTileMode.Clamp
            )
        )
        {
            paint.Shader = shader;
            paint.Color = SKColors.White;
            painter.Canvas.DrawRoundRect(area, round, round, paint);
            paint.Shader = null;
        }
        if (line.A <= 0)
            return;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 2;
        paint.Color = (line * Tint).ToSkia(painter.Alpha);
        area.Inflate(-1, -1);
        painter.Canvas.DrawRoundRect(area, round - 1, round - 1, paint);
        paint.Style = SKPaintStyle.Fill;
    }
}
