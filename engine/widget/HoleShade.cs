namespace Engine;

using System.Numerics;
using SkiaSharp;

/// <summary>
/// Darkens the screen and takes all touches, except over the rectangles of some nodes. Without any, all is blocked. The light
/// of a hole reaches a little beyond its rectangle and fades out there.
/// </summary>
public sealed class HoleShade : Graphic, IPointerClick
{
    const float Feather = 24;

    /// <summary>It ends within the gap between the rows of a list.</summary>
    const float NarrowFeather = 8;

    /// <summary>A fading edge looks the same in so much less detail.</summary>
    const int Reduction = 4;

    /// <summary>An oval as wide as its rectangles would cut off their corners.</summary>
    const float OvalGrowth = .1f;

    static readonly SKPaint cut = Cut(Feather),
        narrowCut = Cut(NarrowFeather);

    [Field]
    internal List<Node> holes = [];

    [Field]
    internal float margin = 8,
        radius = 16;

    [Field]
    internal bool oval;

    static readonly List<HoleShade> shown = [];

    SKImage? shade;
    int drawn;

    public HoleShade()
    {
        touch = true;
        color = new(.102f, .059f, .22f, .62f);
    }

    /// <summary>The shade itself was tapped.</summary>
    public Listeners Clicked { get; } = new();

    public IReadOnlyList<Node> Holes => holes;

    /// <summary>Whether all holes lie in one oval light, as it suits people and lanterns.</summary>
    public bool IsOval
    {
        get => oval;
        set => oval = value;
    }

    /// <summary>The light ends so close to its holes that the next row of a list stays dark.</summary>
    public bool IsNarrow { get; set; }

    /// <summary>Replaces the holes; they follow their nodes.</summary>
    public void SetHoles(params IEnumerable<Node?> nodes)
    {
        holes.Clear();
        foreach (var node in nodes)
            if (node.Exists())
                holes.Add(node);
    }

    public void OnPointerClick(PointerEvent e) => Clicked.Invoke();

    /// <summary>Whether something in that part of the tree is all that can be touched.</summary>
    internal static bool LightsWithin(Node place) =>
        shown.Exists(shade => shade.TakesTouches && shade.holes.Exists(hole => IsOpen(hole) && hole.IsWithin(place)));

    protected internal override void OnEnable() => shown.Add(this);

    protected internal override void OnDisable() => shown.Remove(this);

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
            var look = HashCode.Combine(color, margin, radius, oval, IsNarrow);
            foreach (var hole in holes)
                if (IsOpen(hole))
                    look = HashCode.Combine(look, hole.Rect, hole.ToScreen(default), hole.ToScreen(Vector2.One));
            return look | 1;
        }
    }

    protected internal override void Draw(Painter painter)
    {
        var look = HashCode.Combine(Look, painter.Size);
        if (shade == null || look != drawn)
        {
            shade?.Dispose();
            shade = DrawShade(painter.Size);
            drawn = look;
        }
        painter.Paint.Color = color.ToSkia(painter.Alpha);
        painter.Canvas.DrawImage(shade, SKRect.Create(painter.Size.X, painter.Size.Y), Painter.Smooth, painter.Paint);
    }

    static SKPaint Cut(float feather) =>
        new()
        {
            IsAntialias = true,
            BlendMode = SKBlendMode.DstOut,
            // About nine tenths of a blurred edge's way from light to dark lie within 3.3 deviations.
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, feather / 3.3f),
        };

    /// <summary>How dark each place is.</summary>
    SKImage DrawShade(Vector2 size)
    {
        var width = Math.Max(1, (int)MathF.Ceiling(size.X / Reduction));
        var height = Math.Max(1, (int)MathF.Ceiling(size.Y / Reduction));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.Black);
        canvas.Scale(width / size.X, height / size.Y);
        var around = SKRect.Empty;
        var paint = IsNarrow ? narrowCut : cut;
        // All of the rectangle is light, as the edge fades outside it; a narrow one fades across the row's shadow.
        var fade = IsNarrow ? 0 : Feather / 2;
        var reach = IsNarrow ? 0 : margin + fade;
        foreach (var hole in holes)
        {
            if (!IsOpen(hole))
                continue;
            var light = Place(hole);
            light.Inflate(reach, reach);
            if (oval)
                around = around.IsEmpty ? light : SKRect.Union(around, light);
            else
                canvas.DrawRoundRect(light, radius + fade, radius + fade, paint);
        }
        if (!around.IsEmpty)
        {
            around.Inflate(around.Width * OvalGrowth, around.Height * OvalGrowth);
            canvas.DrawOval(around, paint);
        }
        return surface.Snapshot();
    }

    /// <summary>The room that a hole takes up, from this node's upper left corner.</summary>
    SKRect Place(Node hole)
    {
        var own = Node.Rect;
        var r = hole.Rect;
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (var i = 0; i < 4; i++)
        {
            var corner = Node.FromScreen(hole.ToScreen(new(i % 2 == 0 ? r.X : r.Right, i < 2 ? r.Y : r.Top)));
            low = Vector2.Min(low, corner);
            high = Vector2.Max(high, corner);
        }
        return new(low.X - own.X, own.Top - high.Y, high.X - own.X, own.Top - low.Y);
    }

    protected internal override void OnDestroy()
    {
        shade?.Dispose();
        shade = null;
    }
}
