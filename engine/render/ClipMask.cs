namespace Engine;

using System.Numerics;

/// <summary>Shows, and lets touches reach, what lies below its node only inside the node's rectangle.</summary>
public class ClipMask : Component
{
    /// <summary>For a list that is moved behind its upper or lower edge as a whole; a list's own mask follows its content.</summary>
    [Field]
    internal float fade;

    /// <summary>Rounds the corners of what reaches beyond the rectangle, in layout units.</summary>
    [Field]
    internal float radius;

    /// <summary>Over how many units what it cuts at an edge may fade out; otherwise it is cut off sharply.</summary>
    internal EdgeFades MostFades;

    /// <summary>How far what was cut in the last frame fades.</summary>
    internal EdgeFades Fades;

    protected internal override void OnCreate() => MostFades = new(fade, fade, 0, 0);

    /// <summary>A point in the world.</summary>
    public bool Contains(Vector2 point) => Node.Rect.Contains(Node.ToLocal(point));
}

/// <summary>In layout units from the edges of a mask.</summary>
record struct EdgeFades(float Above, float Below, float Left, float Right)
{
    public readonly bool Any => Above > 0 || Below > 0 || Left > 0 || Right > 0;
}
