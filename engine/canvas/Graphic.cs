using System.Numerics;

namespace Engine;

/// <summary>Something drawn in its node's rectangle that can take touches.</summary>
public abstract class Graphic : Component
{
    [Field] internal Color color = Color.White;
    [Field] internal bool touch;

    public virtual Color Color { get => color; set => color = value; }
    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }
    /// <summary>Whether a pointer can hit it; what is not hit lets touches through.</summary>
    public bool TakesTouches { get => touch; set => touch = value; }
    public Material? Material { get; set; }

    /// <summary>Draws into the rectangle; see Painter for the space.</summary>
    protected internal abstract void Draw(Painter painter);

    /// <summary>A point in the node's own space (from the pivot, y up).</summary>
    protected internal virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);
}
