namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>Told on the nodes of two hit areas: the other one came to overlap, still does, or does no more.</summary>
public interface IAreaEnter
{
    void OnAreaEnter(HitArea other);
}

public interface IAreaStay
{
    void OnAreaStay(HitArea other);
}

public interface IAreaExit
{
    void OnAreaExit(HitArea other);
}

/// <summary>
/// A box or polygon that touches and other areas can meet; its node gives tag and layer. Without points it is the node's
/// rectangle, or a box of its own size around the pivot.
/// </summary>
public sealed class HitArea : Component
{
    [Field]
    internal Vector2 size,
        offset;

    [Field]
    internal List<Vector2> points = [];

    /// <summary>0: as large as the node.</summary>
    public Vector2 Size
    {
        get => size;
        set => size = value;
    }
    public Vector2 Offset
    {
        get => offset;
        set => offset = value;
    }

    /// <summary>Corners in the node's own space; three or more make a polygon.</summary>
    public List<Vector2> Points => points;

    public string Tag => Node.Tag;

    internal Vector2[] Corners = [];

    public bool Contains(Vector2 world)
    {
        if (Node.LocalToWorld.GetDeterminant() == 0)
            return false;
        var p = Node.ToLocal(world);
        return points.Count < 3 ? Box.Contains(p) : Polygon.Contains(CollectionsMarshal.AsSpan(points), p - offset);
    }

    Rect Box =>
        size == default
            ? Node.Rect with
            {
                X = Node.Rect.X + offset.X,
                Y = Node.Rect.Y + offset.Y,
            }
            : new(offset.X - size.X / 2, offset.Y - size.Y / 2, size.X, size.Y);

    /// <summary>Its corners in the world, for this frame's comparisons.</summary>
    internal void Measure()
    {
        var count = points.Count < 3 ? 4 : points.Count;
        if (Corners.Length != count)
            Corners = new Vector2[count];
        if (points.Count >= 3)
        {
            for (var i = 0; i < count; i++)
                Corners[i] = Node.ToWorld(points[i] + offset);
            return;
        }
        var box = Box;
        Corners[0] = Node.ToWorld(new(box.X, box.Y));
        Corners[1] = Node.ToWorld(new(box.X, box.Top));
        Corners[2] = Node.ToWorld(new(box.Right, box.Top));
        Corners[3] = Node.ToWorld(new(box.Right, box.Y));
    }

    protected internal override void OnEnable() => HitAreas.Add(this);

    protected internal override void OnDisable() => HitAreas.Remove(this);
}
