namespace Engine;

using SkiaSharp;

/// <summary>Shows what a media player plays, filling its rectangle. Several may show the same player.</summary>
public sealed class MovieView : Graphic
{
    [Field]
    internal MediaPlayer? player;

    /// <summary>Null detaches it; it then shows nothing.</summary>
    public MediaPlayer? Player
    {
        get => player;
        set => player = value;
    }

    protected internal override Rect? DrawnArea => player?.Picture == null ? default(Rect) : Node.Rect;

    protected internal override int Look => HashCode.Combine(player?.Picture == null ? 0 : player.PictureNumber, Color) | 1;

    protected internal override void Draw(Painter painter)
    {
        if (player?.Picture is not { } picture)
            return;
        var paint = painter.Paint;
        paint.Color = SKColors.White.WithAlpha((byte)(255 * Color.A * painter.Alpha));
        painter.Canvas.DrawImage(
            Uploads.OnCard(picture),
            SKRect.Create(painter.Size.X, painter.Size.Y),
            new SKSamplingOptions(SKFilterMode.Linear),
            paint
        );
    }
}
