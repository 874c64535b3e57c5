namespace Engine;

using System.Numerics;

/// <summary>Root of a screen's widgets: fills its camera's screen and is drawn by sorting layer and order.</summary>
public sealed class Canvas : Component, INodePart, IRootFrame
{
    static readonly List<Canvas> all = [];

    [Field]
    internal string sorting = "";

    [Field]
    internal int order;

    [Field]
    internal bool touches = true;

    [Field]
    internal Camera? camera;

    static int screenVersion;
    int rootVersion = -1;
    bool isRoot;
    (float, float, float) stand;

    /// <summary>All enabled canvases.</summary>
    public static IReadOnlyList<Canvas> All => all;

    /// <summary>Back to front; the empty name is the first.</summary>
    public static readonly string[] SortingLayers =
    [
        "Default",
        "LockScreen",
        "Modal_Home",
        "Notice",
        "Modal",
        "SplashScreen",
        "Loading",
        "ModalFront",
    ];

    public string SortingLayer
    {
        get => sorting;
        set => Tree.Set(ref sorting, value);
    }
    public int Order
    {
        get => order;
        set => Tree.Set(ref order, value);
    }
    public bool TakesTouches
    {
        get => touches;
        set => touches = value;
    }

    /// <summary>Without a camera, or with one that is gone, the canvas is drawn on top.</summary>
    public Camera? Camera
    {
        get => camera.Exists() ? camera : null;
        set
        {
            if (camera == value && camera.Exists())
                return;
            camera = value;
            Refresh();
        }
    }

    /// <summary>No canvas above it: it fills the screen. A nested one keeps its rectangle and may override the order.</summary>
    public bool IsRoot
    {
        get
        {
            if (rootVersion == Tree.Version)
                return isRoot;
            rootVersion = Tree.Version;
            isRoot = this.Exists() && Node.Parent?.GetAbove<Canvas>() == null;
            return isRoot;
        }
    }

    Vector2 IRootFrame.Size => Screen.Size;

    Matrix3x2 IRootFrame.Matrix
    {
        get
        {
            stand = Stand;
            var (half, x, y) = stand;
            var scale = 2 * half / Screen.Height;
            return new(scale, 0, 0, scale, x, y);
        }
    }

    /// <summary>How its camera stands: half-height and centre.</summary>
    (float, float, float) Stand
    {
        get
        {
            if (Camera is not { } seer)
                return (3.75f, 0, 0);
            var centre = seer.Node.Position;
            return (seer.HalfHeight, centre.X, centre.Y);
        }
    }

    /// <summary>Keeps all canvases on the screens of their cameras, however these move or the window changes.</summary>
    internal static void Follow()
    {
        if (screenVersion != Screen.Version)
        {
            screenVersion = Screen.Version;
            // Hidden ones too: their sizes may be read before they are shown.
            foreach (var scene in Scenes.All)
            foreach (var root in scene.Roots)
            foreach (var canvas in root.GetAll<Canvas>())
                canvas.Refresh();
        }
        foreach (var canvas in all)
            if (canvas.IsRoot && canvas.stand != canvas.Stand)
                canvas.Node.Invalidate(false);
    }

    void Refresh()
    {
        if (Node == null)
            return;
        Node.Invalidate(true);
        Tree.Changed();
    }

    void INodePart.Attached()
    {
        Node.frame = this;
        Refresh();
    }

    protected internal override void OnEnable()
    {
        all.Add(this);
        Refresh();
    }

    protected internal override void OnDisable()
    {
        all.Remove(this);
        Tree.Changed();
    }
}
