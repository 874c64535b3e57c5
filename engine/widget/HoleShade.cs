namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>Darkens the screen and takes all touches, except over the rectangles of some nodes. Without any, all is blocked.</summary>
public sealed class HoleShade : Graphic, IPointerClick
{
    [Field]
    internal List<Node> holes = [];

    [Field]
    internal float margin = 8,
        radius = 16;

    SKPath? path;
    int drawn;

    public HoleShade()
    {
        touch = true;
        color = new(.102f, .059f, .22f, .62f);
    }

    /// <summary>The shade itself was tapped.</summary>
    public Listeners Clicked { get; } = new();

    public IReadOnlyList<Node> Holes => holes;

    /// <summary>Replaces the holes; they follow their nodes.</summary>
    public void SetHoles(params IEnumerable<Node?> nodes)
    {
        holes.Clear();
        foreach (var node in nodes)
            if (node.Exists())
                holes.Add(node);
    }

    public void OnPointerClick(PointerEvent e) => Clicked.Invoke();

    protected internal override bool Hits(Vector2 point)
    {
        foreach (var hole in holes)
            if (IsOpen(hole) && hole.Rect.Contains(hole.FromScreen(Node.ToScreen(point))))
                return false;
        return base.Hits(point);
    }

    static bool IsOpen(Node hole) => hole.Exists() && hole.ActiveInTree;

    protected internal override Rect? DrawnArea => Node.Rect;

    protected internal override int Look
    {
        get
        {
            var look = HashCode.Combine(color, margin, radius);
            foreach (var hole in holes)
                if (IsOpen(hole))
                    look = HashCode.Combine(look, hole.Rect, hole.ToScreen(default), hole.ToScreen(Vector2.One));
            return look | 1;
        }
    }

    protected internal override void Draw(Painter painter)
    {
        var look = HashCode.Combine(Look, painter.Size);
        if (path == null || look != drawn)
        {
            path?.Dispose();
            path = Outline(painter.Size);
            drawn = look;
        }
        painter.Paint.Color = color.ToSkia(painter.Alpha);
        painter.Canvas.DrawPath(path, painter.Paint);
    }

    SKPath Outline(Vector2 size)
    {
        using var plane = new SKPathBuilder();
        plane.AddRect(SKRect.Create(size.X, size.Y));
        var shade = plane.Detach();
        var own = Node.Rect;
        foreach (var hole in holes)
        {
            if (!IsOpen(hole))
                continue;
            var r = hole.Rect;
            var low = new Vector2(float.MaxValue);
            var high = new Vector2(float.MinValue);
            for (var i = 0; i < 4; i++)
            {
                var corner = Node.FromScreen(hole.ToScreen(new(i % 2 == 0 ? r.X : r.Right, i < 2 ? r.Y : r.Top)));
                low = Vector2.Min(low, corner);
                high = Vector2.Max(high, corner);
            }
            using var opening = new SKPathBuilder();
            var open = new SKRect(
                low.X - own.X - margin,
                own.Top - high.Y - margin,
                high.X - own.X + margin,
                own.Top - low.Y + margin
            );
            opening.AddRoundRect(new SKRoundRect(open, radius, radius));
            using var cut = opening.Detach();
            // One after the other: where two openings overlap, both are open.
            var rest = shade.Op(cut, SKPathOp.Difference);
            shade.Dispose();
            shade = rest;
        }
        return shade;
    }

    protected internal override void OnDestroy()
    {
        path?.Dispose();
        path = null;
    }
}
