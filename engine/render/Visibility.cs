namespace Engine;

using System.Numerics;

/// <summary>Whether a player can see something.</summary>
public static class Visibility
{
    /// <summary>Shown, not faded out, and at least partly inside its camera's picture and all masks.</summary>
    public static bool IsInView(this Graphic graphic)
    {
        if (!graphic.IsOn || graphic.Color.A <= 0)
            return false;
        foreach (ref readonly var entry in DrawOrder.Entries)
            if (entry.Graphic == graphic && IsInView(entry))
                return true;
        return false;
    }

    /// <summary>True if any graphic on the node or below it is in view.</summary>
    public static bool IsInView(this Node node)
    {
        if (!node.ActiveInTree)
            return false;
        foreach (ref readonly var entry in DrawOrder.Entries)
            if (entry.Graphic.IsOn && entry.Graphic.Color.A > 0 && entry.Graphic.Node.IsWithin(node) && IsInView(entry))
                return true;
        return false;
    }

    static bool IsInView(in DrawEntry entry)
    {
        if (DrawOrder.Alpha(entry.Scope) <= 0)
            return false;
        var seen = Box(entry.Graphic.Node);
        var half = (entry.Camera?.HalfHeight ?? 3.75f) * new Vector2((float)Screen.Width / Screen.Height, 1);
        var centre = entry.Camera?.Node.Position ?? default;
        var open = (Min: new Vector2(centre.X, centre.Y) - half, Max: new Vector2(centre.X, centre.Y) + half);
        for (var at = entry.Scope; at >= 0; at = DrawOrder.Scopes[at].Outer)
            if (DrawOrder.Scopes[at].Mask is { IsOn: true } mask)
            {
                var box = Box(mask.Node);
                open = (Vector2.Max(open.Min, box.Min), Vector2.Min(open.Max, box.Max));
            }
        var min = Vector2.Max(seen.Min, open.Min);
        var max = Vector2.Min(seen.Max, open.Max);
        return min.X < max.X && min.Y < max.Y;
    }

    static (Vector2 Min, Vector2 Max) Box(Node node)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        node.GetWorldCorners(corners);
        var min = corners[0];
        var max = corners[0];
        foreach (var corner in corners)
        {
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        return (min, max);
    }
}
