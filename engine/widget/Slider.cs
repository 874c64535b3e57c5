namespace Engine;

using System.Numerics;

/// <summary>A value to choose by moving a handle sideways.</summary>
public class Slider : Control, IPointerClick, IPotentialDrag, IDrag
{
    [Field]
    internal float min,
        max = 1,
        value;

    [Field]
    internal bool whole;

    /// <summary>The share of the bar at its end in which the fill hangs back: nearly full must not look full.</summary>
    [Field]
    internal float headroom;

    [Field]
    internal Picture? fill;

    [Field]
    internal Node? handle;

    public Slider() => motion = false;

    /// <summary>Told of each change, also by code.</summary>
    public Listeners<float> Changed { get; } = new();

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Set(this.value, true);
        }
    }
    public float Max
    {
        get => max;
        set
        {
            max = value;
            Set(this.value, true);
        }
    }

    /// <summary>Only whole numbers.</summary>
    public bool Whole
    {
        get => whole;
        set
        {
            whole = value;
            Set(this.value, true);
        }
    }
    public float Value
    {
        get => value;
        set => Set(value, true);
    }

    /// <summary>0 at the left end, 1 at the right one.</summary>
    public float Share
    {
        get => max > min ? (value - min) / (max - min) : 0;
        set => Value = min + value * (max - min);
    }

    /// <summary>Grows with the value: by its fill amount if it is drawn in parts, else by its rectangle.</summary>
    public Picture? Fill
    {
        get => fill;
        set
        {
            fill = value;
            Show();
        }
    }
    public Node? Handle
    {
        get => handle;
        set
        {
            handle = value;
            Show();
        }
    }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetSilently(float value) => Set(value, false);

    void Set(float wanted, bool tells)
    {
        if (float.IsNaN(wanted))
            return;
        if (whole)
            wanted = MathF.Round(wanted);
        wanted = Math.Clamp(wanted, min, Math.Max(min, max));
        var changed = wanted != value;
        value = wanted;
        Show();
        if (changed && tells)
            Changed.Invoke(value);
    }

    void Show()
    {
        if (Node == null)
            return;
        var share = Share;
        if (fill.Exists())
        {
            var filled = Filled(share);
            if (fill.DrawMode > PictureDraw.Tile)
                fill.FillAmount = filled;
            else
                fill.Node.AnchorMax = fill.Node.AnchorMax with { X = filled };
        }
        if (handle.Exists())
        {
            handle.AnchorMin = handle.AnchorMin with { X = share };
            handle.AnchorMax = handle.AnchorMax with { X = share };
        }
    }

    /// <summary>In the headroom a gap stays until the top is reached, and the last steps move the fill the most.</summary>
    float Filled(float share) =>
        share >= 1 || share <= 1 - headroom ? share : 1 - headroom * (1 + 2 * MathF.Sqrt((1 - share) / headroom)) / 3;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Set(value, false);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e.Position);
    }

    public virtual void OnPotentialDrag(PointerEvent e) => e.UseThreshold = false;

    public virtual void OnDrag(PointerEvent e) => Follow(e.Position);

    // The press did all. Being there for clicks makes it a stop for the focus ring.
    void IPointerClick.OnPointerClick(PointerEvent e) { }

    /// <summary>A gauge.</summary>
    bool IPointerClick.IsIdle => !interactable;

    void Follow(Vector2 point)
    {
        if (!IsInteractable)
            return;
        var rect = Node.Rect;
        if (rect.Width > 0)
            Share = Math.Clamp((Node.FromScreen(point).X - rect.X) / rect.Width, 0, 1);
    }

    internal override bool TakesKey(Key key)
    {
        if (key is not (Key.Left or Key.Right or Key.Enter or Key.Space))
            return false;
        var step = whole ? 1 : (max - min) / 20;
        if (IsInteractable && key is Key.Left or Key.Right)
            Value += key == Key.Right ? step : -step;
        return true;
    }
}
