namespace VemraUtil.Scene;

public sealed partial class SceneManager
{
    readonly List<(Canvas Canvas, bool Force)> canvasSetCamera = [];
    Camera[] _currentSceneCameras = [];

    /// <summary>An app is being opened or closed behind a cover.</summary>
    public static Func<bool> IsCovered { get; set; } = static () => false;

    /// <summary>All cameras as they stood after the last load.</summary>
    public static Camera[] CurrentSceneCameras => Instance._currentSceneCameras;

    void TakeCameras() => _currentSceneCameras = [.. Camera.All];

    /// <summary>Gives every registered canvas the camera of the present scenes.</summary>
    public static void SetCamera()
    {
        var manager = Instance;
        manager.TakeCameras();
        manager.canvasSetCamera.RemoveAll(entry => !entry.Canvas.Exists());
        foreach (var (canvas, force) in manager.canvasSetCamera.ToArray())
            SetCanvasCamera(canvas, force);
    }

    public static void RegisterCanvas(Canvas? canvas, bool bForceChange)
    {
        var registered = Instance.canvasSetCamera;
        if (canvas.Exists() && !registered.Exists(entry => entry.Canvas == canvas))
            registered.Add((canvas, bForceChange));
    }

    public static void UnRegisterCanvas(Canvas? canvas) => Instance.canvasSetCamera.RemoveAll(entry => entry.Canvas == canvas);

    /// <summary>The frontmost camera of the active scene that draws a layer.</summary>
    /// <remarks>A loading app is active before its cameras are lifted: its dialogs take the frontmost of all, or the splash would hide them.</remarks>
    public static Camera? GetCurrentCamera(int layer) =>
        layer == (int)Layer.Modal && IsCovered()
            ? Camera.All.Where(camera => camera.Sees(layer)).MaxBy(camera => camera.Depth)
            : CameraOf(Scenes.Active, layer);

    static Camera? CameraOf(Engine.Scene scene, int layer)
    {
        Camera? best = null;
        foreach (var camera in Instance._currentSceneCameras)
            if (
                camera.Exists()
                && camera.Node.Scene == scene
                && camera.Sees(layer & 31)
                && (best == null || camera.Depth > best.Depth)
            )
                best = camera;
        return best;
    }

    /// <summary>Canvases of a scene's template need not name their camera: it is the scene's own that shows their layer.</summary>
    static void GiveCameras(Engine.Scene scene)
    {
        foreach (var root in scene.Roots)
        foreach (var canvas in root.GetAll<Canvas>())
            if (canvas.Camera == null)
                canvas.Camera = CameraOf(scene, canvas.Node.Layer);
    }

    public static void SetCanvasCamera(Canvas? canvas, bool bForceChange)
    {
        if (!canvas.Exists() || (canvas.Camera != null && !bForceChange))
            return;
        if (GetCurrentCamera(canvas.Node.Layer) is { } camera)
            canvas.Camera = camera;
    }

    public static void SetCanvasCamera(Node? go, bool bForceChange)
    {
        if (!go.Exists())
            return;
        foreach (var canvas in go.GetAll<Canvas>())
            SetCanvasCamera(canvas, bForceChange);
    }
}
