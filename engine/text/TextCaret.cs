namespace Engine;

using SkiaSharp;

/// <summary>Draws caret, selection and the line below composed text; lies behind the letters of its input.</summary>
sealed class TextCaret : Graphic
{
    const float Blink = 0.53f,
        Thickness = 2;

    Text? label;
    int at,
        start,
        end;
    bool composing;
    double movedAt;

    public void Cover(Node label)
    {
        if (label.Parent != Node.Parent)
        {
            Node.AnchorMin = new(0);
            Node.AnchorMax = new(1);
            Node.SizeDelta = default;
            return;
        }
        Node.AnchorMin = label.AnchorMin;
        Node.AnchorMax = label.AnchorMax;
        Node.Pivot = label.Pivot;
        Node.SizeDelta = label.SizeDelta;
        Node.AnchoredPosition = label.AnchoredPosition;
    }

    public void Place(Text label, int at, (int Start, int End) marked, bool composing)
    {
        this.label = label;
        this.at = at;
        start = marked.Start;
        end = marked.End;
        this.composing = composing;
        movedAt = Clock.UnscaledTime;
    }

    protected internal override void Draw(Painter painter)
    {
        if (!label.Exists())
            return;
        var text = label.Laid;
        var paint = painter.Paint;
        paint.Style = SKPaintStyle.Fill;
        paint.Shader = null;
        var color = label.Color;
        var length = label.Value.Length;
        if (start < end)
        {
            var (x, baseline, size) = text.Gap(Math.Clamp(start, 0, length));
            var right = text.Gap(Math.Clamp(end, 0, length)).X;
            paint.Color = color.ToSkia(painter.Alpha * (composing ? 0.8f : 0.3f));
            if (composing)
                painter.Canvas.DrawRect(x, baseline + size * 0.18f, right - x, Thickness / 2, paint);
            else
                painter.Canvas.DrawRect(x, baseline - size * 0.97f, right - x, size * 1.21f, paint);
        }
        // It stands still while typing and blinks from then on.
        if ((Clock.UnscaledTime - movedAt) % (Blink * 2) >= Blink)
            return;
        var gap = text.Gap(Math.Clamp(at, 0, length));
        paint.Color = color.ToSkia(painter.Alpha);
        painter.Canvas.DrawRect(gap.X - Thickness / 2, gap.Baseline - gap.Size * 0.97f, Thickness, gap.Size * 1.21f, paint);
    }
}
