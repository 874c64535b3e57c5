using System.Numerics;

namespace Engine;

/// <summary>The rectangle: computed from its anchors when read, kept until it or a parent changes. Y points up.</summary>
public sealed partial class Node
{
    Vector2 anchorMin = new(.5f), anchorMax = new(.5f), pivot = new(.5f), position, sizeDelta, scale = Vector2.One, shift;
    float turn, z;
    Vector2 size;
    Matrix3x2 world, inverse;
    bool sizeStale = true, worldStale = true, inverseStale = true;
    internal IRootFrame? frame;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value, true); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value, true); }
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value, true); }
    /// <summary>The pivot's place, from the anchors.</summary>
    public Vector2 AnchoredPosition { get { Settle(); return position; } set => Set(ref position, value, false); }
    /// <summary>What the size has more than the anchors span.</summary>
    public Vector2 SizeDelta { get { Settle(); return sizeDelta; } set => Set(ref sizeDelta, value, true); }
    /// <summary>Moves drawing and hits, not the rectangle: for clips on nodes that groups or code place.</summary>
    public Vector2 Shift { get => shift; set { if (shift != value) { shift = value; Invalidate(false); } } }
    public Vector2 Scale { get => scale; set { if (scale != value) { scale = value; Invalidate(false); } } }
    /// <summary>Turn about the pivot in degrees, counter-clockwise.</summary>
    public float Rotation { get => turn; set { if (turn != value) { turn = value; Invalidate(false); } } }
    public float Z { get => z; set { if (z != value) { z = value; Tree.Changed(); } } }

    public Vector2 Size
    {
        get { Settle(); Measure(); return size; }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>The rectangle around the pivot, in the node's own space.</summary>
    public Rect Rect { get { var s = Size; return new(-pivot.X * s.X, -pivot.Y * s.Y, s.X, s.Y); } }

    /// <summary>Margins to the anchors: left and bottom.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - pivot * sizeDelta;
        set
        {
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - pivot);
        }
    }

    /// <summary>Margins to the anchors: right and top, negative inwards.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + (Vector2.One - pivot) * sizeDelta;
        set
        {
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * pivot;
        }
    }

    /// <summary>The pivot's place, from the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get { Settle(); return new(Place(), z); }
        set
        {
            Settle();
            AnchoredPosition = position + new Vector2(value.X, value.Y) - Place();
            Z = value.Z;
        }
    }

    /// <summary>The pivot's place in the world; 1 unit there is 100 layout units.</summary>
    public Vector3 Position
    {
        get => new(LocalToWorld.Translation, z);
        set
        {
            var to = new Vector2(value.X, value.Y);
            var local = Parent != null ? Parent.ToLocal(to) : to;
            LocalPosition = new(local - shift, value.Z);
        }
    }

    public Matrix3x2 LocalToWorld
    {
        get
        {
            Settle();
            if (!worldStale) return world;
            if (frame != null) world = frame.Matrix;
            else
            {
                var own = Matrix3x2.CreateScale(scale);
                if (turn != 0) own *= Matrix3x2.CreateRotation(turn * (MathF.PI / 180));
                own.Translation = Place() + shift;
                world = Parent != null ? own * Parent.LocalToWorld : own;
            }
            worldStale = false;
            inverseStale = true;
            return world;
        }
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, LocalToWorld);

    public Vector2 ToLocal(Vector2 point)
    {
        var m = LocalToWorld;
        if (inverseStale)
        {
            if (!Matrix3x2.Invert(m, out inverse)) inverse = default;
            inverseStale = false;
        }
        return Vector2.Transform(point, inverse);
    }

    /// <summary>From the bottom left, clockwise, in the world.</summary>
    public void GetWorldCorners(Span<Vector2> corners)
    {
        var r = Rect;
        corners[0] = ToWorld(new(r.X, r.Y));
        corners[1] = ToWorld(new(r.X, r.Top));
        corners[2] = ToWorld(new(r.Right, r.Top));
        corners[3] = ToWorld(new(r.Right, r.Y));
    }

    Vector2 ParentSize => Parent?.Size ?? Vector2.Zero;

    void Set(ref Vector2 field, Vector2 value, bool resizes)
    {
        if (field == value || IsDestroyed) return;
        field = value;
        Invalidate(resizes);
        if (resizes)
        {
            Parent?.MarkLayout();
            MarkLayout();
        }
    }

    /// <summary>Everything below a stale node is stale too, so the walk ends at the first stale one.</summary>
    internal void Invalidate(bool resized)
    {
        if (resized ? sizeStale && worldStale : worldStale) return;
        worldStale = true;
        if (resized) sizeStale = true;
        foreach (var child in children) child.Invalidate(resized);
    }

    void Measure()
    {
        if (!sizeStale) return;
        if (frame != null) size = frame.Size;
        else if (Parent == null) size = sizeDelta;
        else
        {
            Parent.Measure();
            size = Parent.size * (anchorMax - anchorMin) + sizeDelta;
        }
        sizeStale = false;
    }

    Vector2 Place()
    {
        if (frame != null) return default;
        if (Parent == null) return position;
        Parent.Measure();
        return Parent.size * (anchorMin + (anchorMax - anchorMin) * pivot - Parent.pivot) + position;
    }

    void SetWorld(Matrix3x2 target)
    {
        var above = Parent?.LocalToWorld ?? Matrix3x2.Identity;
        if (!Matrix3x2.Invert(above, out var back)) return;
        var own = target * back;
        Scale = new(new Vector2(own.M11, own.M12).Length(), new Vector2(own.M21, own.M22).Length());
        Rotation = MathF.Atan2(own.M12, own.M11) * (180 / MathF.PI);
        LocalPosition = new(own.Translation - shift, z);
    }

    // ---- groups and fitters

    /// <summary>Groups and fitters on this node; the layout pass runs them.</summary>
    internal List<ILayout>? layouts;
    internal bool layoutMarked;

    /// <summary>Tells the node's group or fitter that something it places has changed.</summary>
    public void MarkLayout()
    {
        if (layouts != null && !layoutMarked) Layout.Mark(this);
    }

    void Settle()
    {
        if (Layout.HasMarks) Layout.SettleFor(this);
    }
}

/// <summary>Gives a canvas's root node the size and place of its screen.</summary>
interface IRootFrame
{
    Vector2 Size { get; }
    Matrix3x2 Matrix { get; }
}
