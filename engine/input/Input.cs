namespace Engine;

using System.Numerics;

/// <summary>What the devices do right now, whether or not a widget cares.</summary>
public static partial class Input
{
    static readonly List<Touch> touches = [];

    /// <summary>Fingers on the screen; the left mouse button is touch 0.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>
    /// Off, there is one touch at a time, and the next press ends it: a hand may rest on the screen. On, Ctrl while dragging with
    /// the mouse adds finger 1, mirrored at the centre.
    /// </summary>
    public static bool MultiTouch { get; set; }

    /// <summary>Where the mouse or the first finger is, in layout units from the bottom left.</summary>
    public static Vector2 Pointer => Find(0)?.Position ?? DeviceState.Pointer;

    /// <summary>Pressed in this frame. Buttons: 0 left or a finger, 1 right, 2 middle.</summary>
    public static bool IsPressed(int button = 0) =>
        button == 0 ? Find(0) is { Phase: TouchPhase.Began } : Happened(DeviceEventKind.PointerDown, button, default);

    public static bool IsHeld(int button = 0) =>
        button == 0 ? Find(0) is { Phase: not (TouchPhase.Ended or TouchPhase.Cancelled) } : DeviceState.IsButtonHeld(button);

    /// <summary>Let go in this frame.</summary>
    public static bool IsReleased(int button = 0) =>
        button == 0
            ? Find(0) is { Phase: TouchPhase.Ended or TouchPhase.Cancelled }
            : Happened(DeviceEventKind.PointerUp, button, default);

    public static bool IsPressed(Key key) => Happened(DeviceEventKind.KeyDown, 0, key);

    public static bool IsReleased(Key key) => Happened(DeviceEventKind.KeyUp, 0, key);

    /// <summary>One of the keys that do what a tap does wherever the player reads.</summary>
    public static bool IsTapKeyPressed => IsPressed(Key.Space) || IsPressed(Key.Enter);

    /// <summary>In g, y up. The shake key stands in for a hand that shakes the device.</summary>
    public static Vector3 Acceleration { get; private set; } = Rest;

    /// <summary>Held, it swings the accelerometer between +2 and -2 five times a second.</summary>
    public const Key ShakeKey = Key.F8;

    static Vector3 Rest => new(0, -1, 0);

    static Touch? Find(int id)
    {
        var at = IndexOf(id);
        return at < 0 ? null : touches[at];
    }

    static bool Happened(DeviceEventKind kind, int id, Key key)
    {
        foreach (ref readonly var e in DeviceState.Events)
            if (e.Kind == kind && e.Id == id && e.Key == key && !e.Repeat)
                return true;
        return false;
    }

    static void Shake()
    {
        if (!DeviceState.IsHeld(ShakeKey))
        {
            Acceleration = Rest;
            return;
        }
        var half = (long)Math.Floor(Clock.UnscaledTime * 10 + 1e-6);
        Acceleration = new(half % 2 == 0 ? 2 : -2, -1, 0);
    }
}
