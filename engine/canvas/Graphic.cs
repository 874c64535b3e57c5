namespace Engine;

using System.Numerics;

/// <summary>Something drawn in its node's rectangle that can take touches.</summary>
public abstract class Graphic : Component
{
    [Field]
    internal Color color = Color.White;

    [Field]
    internal bool touch;

    [Field]
    internal Material? material;

    public virtual Color Color
    {
        get => color;
        set => color = value;
    }
    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>Whether a pointer can hit it; what is not hit lets touches through.</summary>
    public bool TakesTouches
    {
        get => touch;
        set => touch = value;
    }
    public Material? Material
    {
        get => material;
        set => material = value;
    }

    /// <summary>What a control's state adds to the colour.</summary>
    internal Color Tint = Color.White;

    /// <summary>Draws into the rectangle; see Painter for the space.</summary>
    protected internal abstract void Draw(Painter painter);

    /// <summary>All that Draw may cover, in the node's own space: outside the screen or a mask it is left out. Null: it may reach anywhere.</summary>
    protected internal virtual Rect? DrawnArea => null;

    /// <summary>It draws nothing: what lies behind is seen, and perhaps not reached.</summary>
    public bool IsClear => DrawnArea is { Width: 0, Height: 0 };

    /// <summary>
    /// Changes whenever Draw would give another picture in the same rectangle; 0 if that is not known. What stands
    /// below a blur or beside moving things is then kept as a picture instead of being drawn anew.
    /// </summary>
    protected internal virtual int Look => 0;

    /// <summary>The part that nothing shows through, in the node's own space, if there is one.</summary>
    internal virtual Rect? SolidArea => null;

    /// <summary>The picture that stays in memory for it, even while it is hidden.</summary>
    internal virtual Texture? HeldTexture => null;

    /// <summary>Its own order among the canvases of its sorting layer; null keeps it inside its canvas.</summary>
    protected internal virtual int? OwnOrder => null;

    /// <summary>Characters: among siblings, the one with the smaller z stands in front.</summary>
    protected internal virtual bool SortsByZ => false;

    /// <summary>A point in the node's own space (from the pivot, y up).</summary>
    protected internal virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);
}
