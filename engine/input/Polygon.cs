namespace Engine;

using System.Numerics;

/// <summary>Closed outlines, hollow ones too, given by their corners.</summary>
static class Polygon
{
    public static bool Contains(ReadOnlySpan<Vector2> corners, Vector2 p)
    {
        var inside = false;
        for (int i = 0, j = corners.Length - 1; i < corners.Length; j = i++)
        {
            var a = corners[i];
            var b = corners[j];
            if (a.Y > p.Y != b.Y > p.Y && p.X < (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }

    /// <summary>Two meet if their edges cross or one holds the other.</summary>
    public static bool Overlap(ReadOnlySpan<Vector2> a, ReadOnlySpan<Vector2> b)
    {
        var (lowA, highA) = Bounds(a);
        var (lowB, highB) = Bounds(b);
        if (lowA.X > highB.X || lowB.X > highA.X || lowA.Y > highB.Y || lowB.Y > highA.Y)
            return false;
        for (int i = 0, p = a.Length - 1; i < a.Length; p = i++)
        for (int j = 0, q = b.Length - 1; j < b.Length; q = j++)
            if (Cross(a[p], a[i], b[q], b[j]))
                return true;
        return Contains(a, b[0]) || Contains(b, a[0]);
    }

    static (Vector2 Low, Vector2 High) Bounds(ReadOnlySpan<Vector2> corners)
    {
        var low = corners[0];
        var high = corners[0];
        foreach (var corner in corners)
        {
            low = Vector2.Min(low, corner);
            high = Vector2.Max(high, corner);
        }
        return (low, high);
    }

    static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        IsLeft(a, b, c) != IsLeft(a, b, d) && IsLeft(c, d, a) != IsLeft(c, d, b);

    static bool IsLeft(Vector2 a, Vector2 b, Vector2 p) => (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X) > 0;
}
