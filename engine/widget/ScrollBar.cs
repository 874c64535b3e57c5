namespace Engine;

using System.Numerics;

/// <summary>Shows which part of something long is seen, and moves it when dragged. Upright if it is higher than wide.</summary>
public sealed class ScrollBar : Control, IPotentialDrag, IDrag
{
    [Field]
    internal Node? handle;

    [Field]
    internal float value = 1,
        handleSize = .2f;

    [Field]
    internal bool hides = true;

    ScrollView? view;
    int axis;
    float grip;

    public ScrollBar() => motion = false;

    /// <summary>Told of each new value that a drag sets.</summary>
    public Listeners<float> Changed { get; } = new();

    /// <summary>0 at the left or bottom, 1 at the right or top.</summary>
    public float Value
    {
        get => value;
        set => Set(value, true);
    }

    /// <summary>The handle's share of the length.</summary>
    public float HandleSize
    {
        get => handleSize;
        set
        {
            handleSize = Math.Clamp(value, 0, 1);
            Place();
        }
    }

    /// <summary>Gone while all of the content is seen.</summary>
    public bool Hides
    {
        get => hides;
        set
        {
            hides = value;
            Show();
        }
    }
    public Node? Handle => handle;

    internal void Follow(ScrollView owner, int along)
    {
        view = owner;
        axis = along;
        Show();
    }

    /// <summary>Takes place and size from its view.</summary>
    internal void Show()
    {
        if (!view.Exists() || !view.Content.Exists())
            return;
        var seen = view.Viewport.Size[axis];
        var all = view.Content.Size[axis] * view.Content.Scale[axis];
        if (hides)
            Node.Active = all > seen + .5f;
        handleSize = all > 0 ? Math.Clamp(seen / all, .08f, 1) : 1;
        value = Math.Clamp(axis == 0 ? view.HorizontalPosition : view.VerticalPosition, 0, 1);
        Place();
    }

    void Set(float wanted, bool tells)
    {
        wanted = Math.Clamp(float.IsNaN(wanted) ? 0 : wanted, 0, 1);
        if (wanted == value)
            return;
        value = wanted;
        Place();
        if (view.Exists())
        {
            view.StopMovement();
            if (axis == 0)
                view.HorizontalPosition = value;
            else
                view.VerticalPosition = value;
        }
        if (tells)
            Changed.Invoke(value);
    }

    void Place()
    {
        if (!handle.Exists())
            return;
        var from = value * (1 - handleSize);
        var min = handle.AnchorMin;
        var max = handle.AnchorMax;
        min[axis] = from;
        max[axis] = from + handleSize;
        handle.AnchorMin = min;
        handle.AnchorMax = max;
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (!view.Exists())
            axis = Node.Size.Y > Node.Size.X ? 1 : 0;
        Place();
    }

    /// <summary>A press beside the handle brings it there, then it follows the finger.</summary>
    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        var at = Along(e.Position);
        var from = value * (1 - handleSize);
        grip = at >= from && at <= from + handleSize ? at - from : handleSize / 2;
        OnDrag(e);
    }

    public void OnPotentialDrag(PointerEvent e) => e.UseThreshold = false;

    public void OnDrag(PointerEvent e)
    {
        if (IsInteractable && handleSize < 1)
            Value = (Along(e.Position) - grip) / (1 - handleSize);
    }

    float Along(Vector2 point)
    {
        var rect = Node.Rect;
        var length = rect.Size[axis];
        return length > 0 ? (Node.FromScreen(point)[axis] - rect.Corner[axis]) / length : 0;
    }
}
