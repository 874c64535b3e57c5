namespace Engine;

using SkiaSharp;

/// <summary>Colours and sizes of pages.</summary>
static class PageLook
{
    public static readonly Color Ink = new(.93f, .9f, .96f),
        Head = new(.98f, .96f, .92f),
        Link = new(.95f, .71f, .35f),
        Soft = new(.73f, .66f, .84f);

    /// <summary>What stands round a link's text.</summary>
    public const string LinkTag = "<color=#F2B65A>",
        LinkEnd = "</color>";

    public static float SizeOf(int heading) =>
        heading switch
        {
            0 => 22,
            1 => 36,
            2 => 28,
            3 => 24,
            _ => 22,
        };
}

/// <summary>A brass line that fades out to both sides, with a diamond in its middle.</summary>
sealed class PageRule : Graphic
{
    const float Reach = 200,
        Gap = 11;

    protected internal override Rect? DrawnArea => Node.Rect;
    protected internal override int Look => HashCode.Combine(Tint) | 1;

    protected internal override void Draw(Painter painter)
    {
        var canvas = painter.Canvas;
        var paint = painter.Paint;
        var middle = painter.Size.X / 2;
        var y = painter.Size.Y / 2;
        var bright = PageLook.Link.ToSkia(painter.Alpha);
        var gone = PageLook.Link.ToSkia(0);
        using (
            var shader = SKShader.CreateLinearGradient(
                new(middle - Reach, 0),
                new(middle + Reach, 0),
                [gone, bright, gone],
                SKShaderTileMode.Clamp
            )
        )
        {
            paint.Shader = shader;
            paint.Color = SKColors.White;
            canvas.DrawRect(middle - Reach, y - .75f, Reach - Gap, 1.5f, paint);
            canvas.DrawRect(middle + Gap, y - .75f, Reach - Gap, 1.5f, paint);
            paint.Shader = null;
        }
        paint.Color = bright;
        canvas.Save();
        canvas.Translate(middle, y);
        canvas.RotateDegrees(45);
        canvas.DrawRect(-3.5f, -3.5f, 7, 7, paint);
        canvas.Restore();
    }
}
