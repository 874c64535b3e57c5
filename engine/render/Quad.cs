namespace Engine;

using SkiaSharp;

/// <summary>A flat picture in the world: shows its material's main texture.</summary>
public sealed class Quad : Graphic
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    protected internal override Rect? DrawnArea => Node.Rect;

    protected internal override int Look => HashCode.Combine(Material?.MainTexture, Color) | 1;

    protected internal override void Draw(Painter painter)
    {
        if (Material?.MainTexture is not { } image)
            return;
        painter.Paint.Color = SKColors.White.WithAlpha((byte)(Color.A * painter.Alpha * 255));
        painter.Canvas.DrawImage(Uploads.OnCard(image), SKRect.Create(painter.Size.X, painter.Size.Y), smooth, painter.Paint);
    }
}
