namespace Engine;

using System.Numerics;

/// <summary>The rectangle: computed from its anchors when read, kept until it or a parent changes. Y points up.</summary>
public sealed partial class Node
{
    Vector2 anchorMin = new(.5f),
        anchorMax = new(.5f),
        pivot = new(.5f),
        position,
        sizeDelta,
        scale = Vector2.One,
        shift;
    float turn,
        z;
    Vector2 size;
    Matrix3x2 world,
        inverse;
    Stale stale = Stale.All;
    bool inverseStale = true;
    internal IRootFrame? frame;

    [Flags]
    internal enum Stale : byte
    {
        Place = 1,
        Width = 2,
        Height = 4,
        Size = 6,
        All = 7,
    }

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Set(ref anchorMin, value, true);
    }
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Set(ref anchorMax, value, true);
    }
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value, true);
    }

    /// <summary>The pivot's place, from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Settle();
            return position;
        }
        set => Set(ref position, value, false);
    }

    /// <summary>What the size has more than the anchors span.</summary>
    public Vector2 SizeDelta
    {
        get
        {
            Settle();
            return sizeDelta;
        }
        set => Set(ref sizeDelta, value, true);
    }

    /// <summary>Moves drawing and hits, not the rectangle: for clips on nodes that groups or code place.</summary>
    public Vector2 Shift
    {
        get => shift;
        set
        {
            if (shift != value)
            {
                shift = value;
                Invalidate(Stale.Place);
            }
        }
    }
    public Vector2 Scale
    {
        get => scale;
        set
        {
            if (scale != value)
            {
                scale = value;
                Invalidate(Stale.Place);
            }
        }
    }

    /// <summary>Turn about the pivot in degrees, counter-clockwise.</summary>
    public float Rotation
    {
        get => turn;
        set
        {
            if (turn != value)
            {
                turn = value;
                Invalidate(Stale.Place);
            }
        }
    }
    public float Z
    {
        get => z;
        set => Tree.Set(ref z, value);
    }

    public Vector2 Size
    {
        get
        {
            Settle();
            Measure();
            return size;
        }
        set
        {
            var spans = anchorMax - anchorMin;
            SizeDelta = spans == default || Parent == null ? value : value - Parent.SizeFor(spans) * spans;
        }
    }

    public float Width
    {
        get => Size.X;
        set => Size = new(value, Size.Y);
    }
    public float Height
    {
        get => Size.Y;
        set => Size = new(Size.X, value);
    }

    /// <summary>The rectangle around the pivot, in the node's own space.</summary>
    public Rect Rect
    {
        get
        {
            var s = Size;
            return new(-pivot.X * s.X, -pivot.Y * s.Y, s.X, s.Y);
        }
    }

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
        get
        {
            Settle();
            return new(Place(), z);
        }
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
            return World();
        }
    }

    Matrix3x2 World()
    {
        if ((stale & Stale.Place) == 0)
            return world;
        if (frame is { IsRoot: true })
            world = frame.Matrix;
        else
        {
            var own = Matrix3x2.CreateScale(scale);
            if (turn != 0)
                own *= Matrix3x2.CreateRotation(turn * (MathF.PI / 180));
            own.Translation = Place() + shift;
            if (press != null)
                own = Pressed(press) * own;
            if (Parent?.press is { } below)
                own.Translation += below.ContentShift;
            world = Parent != null ? own * Parent.World() : own;
        }
        stale &= ~Stale.Place;
        inverseStale = true;
        return world;
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, LocalToWorld);

    public Vector2 ToLocal(Vector2 point)
    {
        var m = LocalToWorld;
        if (inverseStale)
        {
            if (!Matrix3x2.Invert(m, out inverse))
                inverse = default;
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

    /// <summary>The size for a child that spans these axes. Filling a list must not lay it out for each row, so its own
    /// marks count only where its fitter decides such an axis.</summary>
    Vector2 SizeFor(Vector2 spans)
    {
        if (ActiveFitter is { } f && (spans.X != 0 && f.Widens || spans.Y != 0 && f.Heightens))
            Settle();
        else
            Parent?.Settle();
        Measure();
        return size;
    }

    void Set(ref Vector2 field, Vector2 value, bool resizes)
    {
        if (field == value || IsDestroyed)
            return;
        var what = Stale.Place;
        if (resizes && field.X != value.X)
            what |= Stale.Width;
        if (resizes && field.Y != value.Y)
            what |= Stale.Height;
        field = value;
        Invalidate(what);
        if (resizes)
            MarkLayout(around: true);
    }

    /// <summary>Placement by a group: all at once, so that a place that stays as it was costs nothing.</summary>
    internal void PlaceInGroup(Vector2 min, Vector2 max, Vector2 place, Vector2 delta)
    {
        if (anchorMin == min && anchorMax == max && position == place && sizeDelta == delta)
            return;
        var resized = Stale.Place;
        var spans = max - min - (anchorMax - anchorMin);
        if (spans.X != 0 || delta.X != sizeDelta.X)
            resized |= Stale.Width;
        if (spans.Y != 0 || delta.Y != sizeDelta.Y)
            resized |= Stale.Height;
        anchorMin = min;
        anchorMax = max;
        position = place;
        sizeDelta = delta;
        Invalidate(resized);
    }

    internal void Invalidate(bool resized) => Invalidate(resized ? Stale.All : Stale.Place);

    /// <summary>What is stale here is stale below too, sizes only where anchors span the axis: the walk ends where nothing new is stale.</summary>
    void Invalidate(Stale what)
    {
        if ((stale & what) == what)
            return;
        stale |= what;
        if ((what & Stale.Size) != 0 && (group != null || fitter != null))
            MarkLayout();
        foreach (var child in children)
        {
            var below = Stale.Place;
            if (child.anchorMin.X != child.anchorMax.X)
                below |= what & Stale.Width;
            if (child.anchorMin.Y != child.anchorMax.Y)
                below |= what & Stale.Height;
            child.Invalidate(below);
        }
    }

    void Measure()
    {
        if ((stale & Stale.Size) == 0)
            return;
        if (frame is { IsRoot: true })
            size = frame.Size;
        else if (Parent == null)
            size = sizeDelta;
        else
        {
            Parent.Measure();
            size = Parent.size * (anchorMax - anchorMin) + sizeDelta;
        }
        stale &= ~Stale.Size;
    }

    Vector2 Place()
    {
        if (frame is { IsRoot: true })
            return default;
        if (Parent == null)
            return position;
        Parent.Measure();
        return Parent.size * (anchorMin + (anchorMax - anchorMin) * pivot - Parent.pivot) + position;
    }

    void SetWorld(Matrix3x2 target)
    {
        var above = Parent?.LocalToWorld ?? Matrix3x2.Identity;
        if (!Matrix3x2.Invert(above, out var back))
            return;
        var own = target * back;
        Scale = new(new Vector2(own.M11, own.M12).Length(), new Vector2(own.M21, own.M22).Length());
        Rotation = MathF.Atan2(own.M12, own.M11) * (180 / MathF.PI);
        LocalPosition = new(own.Translation - shift, z);
    }
}

/// <summary>Gives a canvas's root node the size and place of its screen.</summary>
interface IRootFrame
{
    bool IsRoot { get; }
    Vector2 Size { get; }
    Matrix3x2 Matrix { get; }
}
