using System.Numerics;
using VemraUtil;

public static class GameObjectExtension
{
    public static T AddMissingComponent<T>(this Node obj)
        where T : Component, new() => obj.Need<T>();

    public static void SetLayer(this Node obj, Layer layer) => obj.SetLayerOfTree((int)layer);

    public static void SetLayer(this Node obj, int layer) => obj.SetLayerOfTree(layer);
}

public static class RectTransformExtension
{
    public static Rect GetWorldRect(this Node rt)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rt.GetWorldCorners(corners);
        return new(corners[0].X, corners[0].Y, Math.Abs(corners[2].X - corners[0].X), Math.Abs(corners[2].Y - corners[0].Y));
    }

    public static int CountCornerContains(this Node rt, Rect targetRect)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        rt.GetWorldCorners(corners);
        var count = 0;
        foreach (var corner in corners)
            if (targetRect.Contains(corner))
                count++;
        return count;
    }

    public static bool IsVisibleAllCorners(this Node rt, Rect targetRect) => rt.CountCornerContains(targetRect) == 4;

    public static bool IsVisibleCorner(this Node rt, Rect targetRect) => rt.CountCornerContains(targetRect) > 0;
}
