using System.Numerics;

namespace Engine;

/// <summary>Root of a screen's widgets: fills its camera's screen and is drawn by sorting layer and order.</summary>
public sealed class Canvas : Component, INodePart, IRootFrame
{
    static readonly List<Canvas> all = [];

    [Field] internal string sorting = "";
    [Field] internal int order;
    [Field] internal bool touches = true;
    Camera? camera;

    /// <summary>All enabled canvases.</summary>
    public static IReadOnlyList<Canvas> All => all;

    /// <summary>Back to front; the empty name is the first.</summary>
    public static readonly string[] SortingLayers = ["Default", "LockScreen", "Modal_Home", "Notice", "Modal", "SplashScreen", "Loading", "ModalFront"];

    public string SortingLayer { get => sorting; set { sorting = value; Tree.Changed(); } }
    public int Order { get => order; set { order = value; Tree.Changed(); } }
    public bool TakesTouches { get => touches; set => touches = value; }

    /// <summary>Without a camera, or with one that is gone, the canvas is drawn on top.</summary>
    public Camera? Camera
    {
        get => camera.Exists() ? camera : null;
        set { camera = value; Refresh(); }
    }

    /// <summary>No canvas above it: it fills the screen. A nested one keeps its rectangle and may override the order.</summary>
    public bool IsRoot { get; private set; } = true;

    Vector2 IRootFrame.Size => new(Screen.Width, Screen.Height);

    Matrix3x2 IRootFrame.Matrix
    {
        get
        {
            var scale = 2 * (Camera?.HalfHeight ?? 3.75f) / Screen.Height;
            var centre = Camera?.Node.Position ?? default;
            return new(scale, 0, 0, scale, centre.X, centre.Y);
        }
    }

    static int screenVersion;

    internal static void FollowScreen()
    {
        if (screenVersion == Screen.Version) return;
        screenVersion = Screen.Version;
        foreach (var canvas in all) canvas.Refresh();
    }

    /// <summary>Follows the camera and the window's ratio.</summary>
    internal void Refresh()
    {
        if (!IsRoot || Node == null) return;
        Node.frame = this;
        Node.Invalidate(true);
        Tree.Changed();
    }

    void INodePart.Attached()
    {
        IsRoot = Node.Parent?.GetAbove<Canvas>() == null;
        if (IsRoot) Refresh();
    }

    protected internal override void OnEnable()
    {
        var root = Node.Parent?.GetAbove<Canvas>() == null;
        if (root != IsRoot)
        {
            IsRoot = root;
            Node.frame = root ? this : null;
            Node.Invalidate(true);
        }
        all.Add(this);
        Refresh();
        Tree.Changed();
    }

    protected internal override void OnDisable()
    {
        all.Remove(this);
        Tree.Changed();
    }
}
