namespace Engine;

using System.Numerics;

/// <summary>What happens where the content ends: nothing, it springs back, or it stops there.</summary>
public enum ScrollMovement
{
    Free,
    Elastic,
    Clamped,
}

/// <summary>
/// Shows a part of its content and moves it by drags and the wheel. Each drag step may be overridden, or called by code
/// that takes drags elsewhere.
/// </summary>
public partial class ScrollView : Component, ILateEvent, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IWheel
{
    [Field]
    internal Node? content,
        viewport;

    [Field]
    internal bool horizontal,
        vertical = true,
        inertia = true;

    [Field]
    internal float deceleration = .135f,
        elasticity = .1f;

    [Field]
    internal ScrollMovement movement = ScrollMovement.Elastic;

    [Field]
    internal ScrollBar? bar,
        horizontalBar;

    public Node? Content
    {
        get => content;
        set => content = value;
    }

    /// <summary>What the content is seen through, clipped to it; by default the view's own node.</summary>
    public Node Viewport
    {
        get => viewport.Exists() ? viewport : Node;
        set => viewport = value;
    }
    public bool Horizontal
    {
        get => horizontal;
        set => horizontal = value;
    }
    public bool Vertical
    {
        get => vertical;
        set => vertical = value;
    }

    /// <summary>Whether it goes on after a drag, and how much of its speed is left after a second.</summary>
    public bool Inertia
    {
        get => inertia;
        set => inertia = value;
    }
    public float Deceleration
    {
        get => deceleration;
        set => deceleration = Math.Clamp(value, 0, 1);
    }
    public ScrollMovement Movement
    {
        get => movement;
        set => movement = value;
    }

    /// <summary>Seconds of the way back from beyond an end.</summary>
    public float Elasticity
    {
        get => elasticity;
        set => elasticity = value;
    }
    public ScrollBar? VerticalBar
    {
        get => bar.Exists() ? bar : null;
        set
        {
            bar = value;
            Join();
        }
    }
    public ScrollBar? HorizontalBar
    {
        get => horizontalBar.Exists() ? horizontalBar : null;
        set
        {
            horizontalBar = value;
            Join();
        }
    }

    /// <summary>Told of each new position: x from 0 at the left, y from 1 at the top to 0.</summary>
    public Listeners<Vector2> Changed { get; } = new();

    public Vector2 Velocity { get; set; }
    public bool IsDragging { get; private set; }

    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set
        {
            HorizontalPosition = value.X;
            VerticalPosition = value.Y;
        }
    }

    /// <summary>0 at the left, 1 at the right.</summary>
    public float HorizontalPosition
    {
        get => Measure(out var view, out var all) ? Share(view.X - all.X, all.Width - view.Width) : 0;
        set => Place(value, 0);
    }

    /// <summary>1 at the top, 0 at the bottom.</summary>
    public float VerticalPosition
    {
        get => Measure(out var view, out var all) ? Share(view.Y - all.Y, all.Height - view.Height) : 1;
        set => Place(value, 1);
    }

    /// <summary>Ends all movement; a drag goes on.</summary>
    public void StopMovement()
    {
        Velocity = default;
        wheel = default;
    }

    /// <summary>Exactly 0 and 1 at the ends, which callers compare with.</summary>
    static float Share(float before, float hidden) =>
        MathF.Abs(before) < .01f ? 0
        : hidden < .01f
            ? before > 0 ? 1
                : 0
        : MathF.Abs(hidden - before) < .01f ? 1
        : before / hidden;

    void Place(float share, int axis)
    {
        if (!Measure(out var view, out var all) || float.IsNaN(share))
            return;
        var hidden = all.Size - view.Size;
        if (hidden[axis] <= 0)
            share = axis;
        var move = default(Vector2);
        move[axis] = view.Corner[axis] - share * hidden[axis] - all.Corner[axis];
        wheel[axis] = 0;
        Shift(move);
    }

    /// <summary>View and content in the viewport's own space; false without a content.</summary>
    bool Measure(out Rect view, out Rect all)
    {
        view = default;
        all = default;
        if (!content.Exists())
            return false;
        view = Viewport.Rect;
        if (content.Parent == Viewport && content.Rotation == 0)
        {
            // The usual case needs no way through the world, which would cost precision.
            var own = content.Rect;
            var place = content.LocalPosition;
            var scale = content.Scale;
            all = new(place.X + own.X * scale.X, place.Y + own.Y * scale.Y, own.Width * scale.X, own.Height * scale.Y);
            return true;
        }
        all = Bounds(content);
        return true;
    }

    /// <summary>The room that a node takes up as the viewport sees it.</summary>
    Rect Bounds(Node node)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        node.GetWorldCorners(corners);
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        foreach (var corner in corners)
        {
            var p = Viewport.ToLocal(corner);
            low = Vector2.Min(low, p);
            high = Vector2.Max(high, p);
        }
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    void Shift(Vector2 move)
    {
        if (move != default)
            content!.AnchoredPosition += move;
    }

    protected internal override void OnCreate()
    {
        // It takes drags in all its rectangle, also between the rows.
        if (Node.Get<Graphic>() == null)
            Node.Add<TouchArea>();
        Viewport.Need<ClipMask>();
    }

    protected internal override void OnEnable() => Join();

    protected internal override void OnDisable()
    {
        IsDragging = false;
        StopMovement();
    }

    void Join()
    {
        VerticalBar?.Follow(this, 1);
        HorizontalBar?.Follow(this, 0);
    }
}
