using System.Numerics;
using VemraUtil;
using VemraUtil.Scene;

public static class GameObjectExtension
{
    public static T AddMissingComponent<T>(this Node obj)
        where T : Component, new() => obj.Need<T>();

    public static void SetLayer(this Node obj, Layer layer) => obj.SetLayerOfTree((int)layer);

    public static void SetLayer(this Node obj, int layer) => obj.SetLayerOfTree(layer);

    /// <summary>Takes particles away for players who switched effects off.</summary>
    public static void RemoveParticlesInChilren(this Node obj)
    {
        if (SaveData.Instance.userData.IsEffect)
            return;
        foreach (var particles in obj.GetAll<Particles>())
            particles.Node.Destroy();
    }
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

public static class CanvasExtension
{
    /// <summary>Gives the canvas the camera of a layer, or that of the UI.</summary>
    public static void SetCanvasCamera(this Canvas? canvas, int layer)
    {
        if (!canvas.Exists())
            return;
        if ((SceneManager.GetCurrentCamera(layer) ?? SceneManager.GetCurrentCamera((int)Layer.UI)) is { } camera)
            canvas.Camera = camera;
    }

    public static void SetCanvasCamera(this Canvas? canvas)
    {
        if (canvas.Exists())
            canvas.SetCanvasCamera(canvas.Node.Layer);
    }
}
