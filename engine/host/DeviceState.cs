namespace Engine;

using System.Numerics;
using System.Runtime.InteropServices;

/// <summary>The one queue between devices (or a test, or drive mode) and the input system, and what is held right now.</summary>
public static class DeviceState
{
    static List<DeviceEvent> coming = new(64),
        frame = new(64);
    static readonly bool[] keys = new bool[256];
    static int buttons;

    /// <summary>What came in since the frame before; valid until the next frame begins.</summary>
    public static ReadOnlySpan<DeviceEvent> Events => CollectionsMarshal.AsSpan(frame);

    /// <summary>Where the mouse is, in layout units from the bottom left.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>False until the mouse first moves, and while it is outside the window.</summary>
    public static bool PointerInside { get; private set; }
    public static KeyModifiers Modifiers { get; private set; }
    public static bool Focused { get; private set; } = true;
    public static bool Minimised { get; private set; }

    public static bool IsHeld(Key key) => keys[(int)key];

    public static bool IsButtonHeld(int button) => (buttons & 1 << button) != 0;

    /// <summary>Adds an event for the next frame.</summary>
    public static void Post(in DeviceEvent e)
    {
        // Fast mice report up to 8,000 times a second; only the newest place in a row counts.
        if (e.Kind is DeviceEventKind.PointerMove or DeviceEventKind.TouchMove && coming.Count > 0)
        {
            ref var last = ref CollectionsMarshal.AsSpan(coming)[^1];
            if (last.Kind == e.Kind && last.Id == e.Id)
            {
                last = e with { Delta = last.Delta + e.Delta };
                return;
            }
        }
        coming.Add(e);
    }

    public static void PointerDown(float x, float y, int button = 0) =>
        Post(new(DeviceEventKind.PointerDown) { Position = new(x, y), Id = button });

    public static void PointerMove(float x, float y) => Post(new(DeviceEventKind.PointerMove) { Position = new(x, y) });

    public static void PointerUp(float x, float y, int button = 0) =>
        Post(new(DeviceEventKind.PointerUp) { Position = new(x, y), Id = button });

    public static void Wheel(float x, float y, float steps) =>
        Post(new(DeviceEventKind.Wheel) { Position = new(x, y), Delta = new(0, steps) });

    public static void KeyDown(Key key, KeyModifiers modifiers = 0) =>
        Post(new(DeviceEventKind.KeyDown) { Key = key, Modifiers = modifiers });

    public static void KeyUp(Key key, KeyModifiers modifiers = 0) =>
        Post(new(DeviceEventKind.KeyUp) { Key = key, Modifiers = modifiers });

    public static void Text(string text) => Post(new(DeviceEventKind.Text) { Text = text });

    /// <summary>Step 1 of a frame: what came in so far becomes this frame's <see cref="Events"/>.</summary>
    public static void BeginFrame()
    {
        (coming, frame) = (frame, coming);
        coming.Clear();
        foreach (ref readonly var e in Events)
            Apply(e);
    }

    /// <summary>Forgets all events and held keys.</summary>
    public static void Reset()
    {
        coming.Clear();
        frame.Clear();
        Array.Clear(keys);
        buttons = 0;
        Pointer = default;
        PointerInside = false;
        Minimised = false;
        Focused = true;
        Modifiers = 0;
    }

    static void Apply(in DeviceEvent e)
    {
        switch (e.Kind)
        {
            case DeviceEventKind.PointerDown:
                buttons |= 1 << e.Id;
                MovePointer(e.Position);
                break;
            case DeviceEventKind.PointerUp:
                buttons &= ~(1 << e.Id);
                MovePointer(e.Position);
                break;
            case DeviceEventKind.PointerMove or DeviceEventKind.Wheel:
                MovePointer(e.Position);
                break;
            case DeviceEventKind.PointerLeft:
                PointerInside = false;
                break;
            case DeviceEventKind.KeyDown or DeviceEventKind.KeyUp:
                keys[(int)e.Key] = e.Kind == DeviceEventKind.KeyDown;
                Modifiers = e.Modifiers;
                break;
            case DeviceEventKind.FocusGained:
                Focused = true;
                break;
            case DeviceEventKind.FocusLost:
                // Keys released over another window are never reported.
                Focused = false;
                Array.Clear(keys);
                Modifiers = 0;
                break;
            case DeviceEventKind.Minimised:
                Minimised = true;
                break;
            case DeviceEventKind.Restored:
                Minimised = false;
                break;
        }
    }

    static void MovePointer(Vector2 place)
    {
        Pointer = place;
        PointerInside = true;
    }
}
