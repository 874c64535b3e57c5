namespace Engine;

using System.Numerics;

/// <summary>Text of a page: its links are underlined and can be tapped.</summary>
sealed class PageLine : Text, IPointerClick
{
    /// <summary>Room round a link that a finger may hit.</summary>
    const float Near = 10;

    public PageLink[] Links { get; set; } = [];
    public Action<string>? Follow { get; set; }

    /// <summary>Nothing but a link: a finger may then hit the line anywhere.</summary>
    bool IsLink =>
        Links.Length == 1 && Links[0].Start <= PageLook.LinkTag.Length && Links[0].End + PageLook.LinkEnd.Length >= Value.Length;

    public void OnPointerClick(PointerEvent e)
    {
        // Keys press its middle, wherever the link stands.
        if (IsLink || FocusRing.Current == Node)
        {
            Follow?.Invoke(Links[0].Target);
            return;
        }
        var rect = Node.Rect;
        var point = Node.FromScreen(e.Position);
        var place = new Vector2(point.X - rect.X, rect.Top - point.Y);
        foreach (var link in Links)
            for (var i = link.Start; i < link.End; i++)
                if (
                    Laid.Quad(i) is { } letter
                    && place.X >= letter.Left - Near
                    && place.X <= letter.Left + letter.Width + Near
                    && MathF.Abs(place.Y - letter.Middle) < letter.Size / 2 + Near
                )
                {
                    Follow?.Invoke(link.Target);
                    return;
                }
    }

    protected internal override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (Links.Length == 0)
            return;
        var paint = painter.Paint;
        paint.Color = PageLook.Link.ToSkia(painter.Alpha * .6f);
        foreach (var link in Links)
        {
            float end = 0,
                baseline = -1;
            for (var i = link.Start; i < link.End; i++)
            {
                if (Laid.Quad(i) is not { } letter)
                    continue;
                // Blanks between the words of a line belong to it.
                var from = letter.Baseline == baseline ? end : letter.Left;
                end = letter.Left + letter.Width;
                baseline = letter.Baseline;
                painter.Canvas.DrawRect(from, baseline + letter.Size * .16f, end - from, 1.5f, paint);
            }
        }
    }
}
