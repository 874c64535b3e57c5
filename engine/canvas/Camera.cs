namespace Engine;

using System.Numerics;

/// <summary>Shows the world's nodes of its layers; depth orders cameras back to front.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> all = [];

    [Field]
    internal float halfHeight = 3.75f,
        depth;

    [Field, Layers]
    internal int layers = -1;

    /// <summary>All enabled cameras.</summary>
    public static IReadOnlyList<Camera> All => all;

    public float HalfHeight
    {
        get => halfHeight;
        set
        {
            halfHeight = value;
            Canvas.Follow();
        }
    }
    public float Depth
    {
        get => depth;
        set => Tree.Set(ref depth, value);
    }

    /// <summary>Bit n set: layer n is drawn.</summary>
    public int Layers
    {
        get => layers;
        set => Tree.Set(ref layers, value);
    }

    public bool Sees(int layer) => (layers & 1 << layer) != 0;

    float UnitsPerPixel => 2 * halfHeight / Screen.Height;

    public Vector2 ScreenToWorld(Vector2 point)
    {
        var centre = Node.Position;
        var offset = (point - Screen.Size / 2) * UnitsPerPixel;
        return new Vector2(centre.X, centre.Y) + offset;
    }

    public Vector2 WorldToScreen(Vector2 point)
    {
        var centre = Node.Position;
        return (point - new Vector2(centre.X, centre.Y)) / UnitsPerPixel + Screen.Size / 2;
    }

    // Without a camera, 1 unit of the world is 100 layout units and its origin the screen's centre.
    internal static Vector2 ToWorld(Camera? camera, Vector2 point) =>
        camera.Exists() ? camera.ScreenToWorld(point) : (point - Screen.Size / 2) / 100;

    public static Vector2 ToScreen(Camera? camera, Vector2 point) =>
        camera.Exists() ? camera.WorldToScreen(point) : point * 100 + Screen.Size / 2;

    protected internal override void OnEnable()
    {
        all.Add(this);
        Tree.Changed();
    }

    protected internal override void OnDisable()
    {
        all.Remove(this);
        Tree.Changed();
    }
}
