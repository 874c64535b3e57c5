namespace Engine;

using System.Numerics;

/// <summary>Shows, and lets touches reach, what lies below its node only inside the node's rectangle.</summary>
public class ClipMask : Component
{
    /// <summary>A point in the world.</summary>
    public bool Contains(Vector2 point) => Node.Rect.Contains(Node.ToLocal(point));
}
