using VemraUtil;
using VemraUtil.Scene;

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
