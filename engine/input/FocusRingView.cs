namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>The ring of limelight around a chosen control that has no picture of its own for it.</summary>
sealed class FocusRingView : Graphic, ISingleton
{
    const float Gap = 5,
        Line = 3,
        Edge = 1.5f,
        Glow = 8;

    static readonly SKColor lime = new(0xFFFFF1CF),
        lamp = new(0xB0F2B65A),
        shade = new(0xB02A1B45);
    static readonly SKMaskFilter soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Glow / 2);

    /// <summary>What the ring passes behind, from its own top left corner.</summary>
    readonly List<(SKRect Area, float Radius)> gaps = [];
    readonly SKRoundRect gapShape = new();

    public static void Show()
    {
        if (Singletons.Find<FocusRingView>().Exists())
            return;
        var root = new Node("FocusRing");
        var canvas = root.Add<Canvas>();
        canvas.SortingLayer = Canvas.SortingLayers[^1];
        canvas.Order = int.MaxValue;
        canvas.TakesTouches = false;
        var ring = new Node("Ring");
        ring.Add<FocusRingView>();
        ring.SetParent(root);
        Scenes.Kept.Add(root);
    }

    static Node? Wanted =>
        FocusRing.Current is { } node
        && node.Get<Control>() is not { HasFocusLook: true, Interactable: true }
        && FocusRing.IsReached(node)
            ? node
            : null;

    /// <summary>The control may move, turn or vanish under it.</summary>
    protected internal override void OnLateFrame()
    {
        FocusRing.Follow();
        var node = Wanted;
        Alpha = node == null ? 0 : 1;
        gaps.Clear();
        if (node == null)
            return;
        if (FocusStops.IsBackdrop(node))
        {
            Node.Size = Screen.Size - new Vector2(2 * (Gap + Glow));
            Node.AnchoredPosition = default;
            Node.Rotation = 0;
            return;
        }
        var rect = node.Rect;
        var corner = node.ToScreen(new(rect.X, rect.Y));
        var across = node.ToScreen(new(rect.Right, rect.Y)) - corner;
        var up = node.ToScreen(new(rect.X, rect.Top)) - corner;
        Node.Size = new(across.Length(), up.Length());
        Node.AnchoredPosition = corner + (across + up) / 2 - Screen.Size / 2;
        Node.Rotation = MathF.Atan2(across.Y, across.X) * (180 / MathF.PI);
        foreach (var gap in RingGap.Shown)
            if (gap.Node.IsWithin(node.Parent ?? node))
                Leave(gap);
    }

    void Leave(RingGap gap)
    {
        var own = Node.Rect;
        var rect = gap.Node.Rect;
        var low = Node.FromScreen(gap.Node.ToScreen(rect.Corner));
        var high = Node.FromScreen(gap.Node.ToScreen(rect.Corner + rect.Size));
        gaps.Add((new(low.X - own.X, own.Top - high.Y, high.X - own.X, own.Top - low.Y), gap.radius));
    }

    protected internal override void Draw(Painter painter)
    {
        if (Alpha == 0)
            return;
        var area = SKRect.Create(painter.Size.X, painter.Size.Y);
        area.Inflate(Gap, Gap);
        foreach (var (gap, round) in gaps)
        {
            gapShape.SetRect(gap, Math.Min(round, gap.Height / 2), Math.Min(round, gap.Height / 2));
            painter.Canvas.ClipRoundRect(gapShape, SKClipOperation.Difference, antialias: true);
        }
        var radius = Math.Min(16 + Gap, Math.Min(area.Width, area.Height) / 2);
        var paint = painter.Paint;
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = Glow;
        paint.Color = lamp;
        paint.MaskFilter = soft;
        painter.Canvas.DrawRoundRect(area, radius, radius, paint);
        paint.MaskFilter = null;
        // On paper and other bright things the light alone would not be seen.
        paint.StrokeWidth = Line + 2 * Edge;
        paint.Color = shade;
        painter.Canvas.DrawRoundRect(area, radius, radius, paint);
        paint.StrokeWidth = Line;
        paint.Color = lime;
        painter.Canvas.DrawRoundRect(area, radius, radius, paint);
        paint.Style = SKPaintStyle.Fill;
    }
}
