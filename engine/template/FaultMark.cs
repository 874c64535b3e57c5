namespace Engine;

using SkiaSharp;

/// <summary>Stands on the screen for what a template got wrong.</summary>
sealed class FaultMark : Graphic
{
    static readonly SKFont font = new(SKTypeface.Default, 16);

    [Field]
    internal string message = "";

    protected internal override void Draw(Painter painter)
    {
        var paint = painter.Paint;
        var lines = message.Split('\n');
        var width = Math.Max(painter.Size.X, lines.Max(static l => font.MeasureText(l)) + 16);
        paint.Shader = null;
        paint.Style = SKPaintStyle.Fill;
        paint.Color = new SKColor(0xD0, 0x20, 0x8F, (byte)(230 * painter.Alpha));
        painter.Canvas.DrawRect(0, 0, width, Math.Max(painter.Size.Y, lines.Length * 20 + 8), paint);
        paint.Color = SKColors.White.WithAlpha((byte)(255 * painter.Alpha));
        for (var i = 0; i < lines.Length; i++)
            painter.Canvas.DrawText(lines[i], 8, 20 + i * 20, SKTextAlign.Left, font, paint);
    }
}
