namespace Engine;

using System.Numerics;

/// <summary>Turns what the devices did into events for nodes, once a frame.</summary>
public static partial class InputSystem
{
    static bool enabled = true,
        isBackDue;
    static long clickedAt = -1;

    /// <summary>Off, no node hears of pointers, keys or typing; a press ends without a click. Raw touches, the back key and hit areas go on.</summary>
    public static bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (!value)
                CancelAll();
        }
    }

    /// <summary>How far a press must move to become a drag, in layout units.</summary>
    public static int DragThreshold { get; set; } = 10;

    /// <summary>Escape, or a device's own back key.</summary>
    public static event Action? BackKey;

    /// <summary>Those in front of the game, which take the key from it; the last one has it.</summary>
    internal static readonly List<Action> BackKeyFronts = [];

    internal static void Update()
    {
        HitAreas.Update();
        LateEvents.Run();
        PressMotion.Update();
        if (enabled)
            UpdatePointers();
        isBackDue |= ReadKeys();
        // What a tap opens takes the key from the second frame on: until then it would reach the screen below.
        if (!isBackDue || Clock.Frame <= clickedAt + 1)
            return;
        isBackDue = false;
        try
        {
            (BackKeyFronts is [.., var front] ? front : BackKey)?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error("back key", e);
        }
    }

    /// <summary>The frontmost graphic that takes touches at a place of the screen.</summary>
    public static Graphic? HitTest(Vector2 point) => HitTest(point, null);

    /// <summary>As if there were only what lies below one node, and nothing around it hid it.</summary>
    internal static Graphic? HitTest(Vector2 point, Node? only)
    {
        var entries = DrawOrder.Entries;
        Camera? camera = null;
        var world = Camera.ToWorld(null, point);
        for (var i = entries.Length - 1; i >= 0; i--)
        {
            var graphic = entries[i].Graphic;
            if (!graphic.TakesTouches || !graphic.IsOn || entries[i].Canvas is { TakesTouches: false })
                continue;
            if (only != null && !graphic.Node.IsWithin(only))
                continue;
            if (entries[i].Camera != camera)
            {
                camera = entries[i].Camera;
                world = Camera.ToWorld(camera, point);
            }
            if (IsHit(graphic, world) && LetsThrough(entries[i].Scope) && DrawOrder.Shows(entries[i].Scope, world, only))
                return graphic;
        }
        return null;
    }

    /// <summary>Whether a tap on this node reaches anybody, itself or above.</summary>
    public static bool TakesClicks(Node node) => ClickTarget(node) != null;

    /// <summary>The node that handles a tap on this one: itself or the nearest above.</summary>
    public static Node? ClickTarget(Node? node) => PointerStep.Click.Find(node) ?? PointerStep.Down.Find(node);

    /// <summary>Whether the graphic, its canvas and its groups all let it be hit.</summary>
    public static bool TakesTouches(in DrawEntry entry) =>
        entry.Graphic is { TakesTouches: true, IsOn: true }
        && entry.Canvas is not { TakesTouches: false }
        && LetsThrough(entry.Scope);

    static bool IsHit(Graphic graphic, Vector2 world)
    {
        var node = graphic.Node;
        // Scaled down to nothing: every point of the world would lie in it.
        if (node.LocalToWorld.GetDeterminant() == 0)
            return false;
        return graphic.Hits(node.Unpressed(node.ToLocal(world)));
    }

    static bool LetsThrough(int scope)
    {
        var scopes = DrawOrder.Scopes;
        for (; scope >= 0; scope = scopes[scope].Outer)
            if (scopes[scope].Group is { IsOn: true, BlocksTouches: false })
                return false;
        return true;
    }

    internal static void Reset()
    {
        enabled = true;
        isBackDue = false;
        clickedAt = -1;
        DragThreshold = 10;
        BackKey = null;
        BackKeyFronts.Clear();
        Array.Clear(pointers);
        lastPress = default;
        DeviceState.Reset();
        Input.Reset();
        HitAreas.Reset();
        LateEvents.Reset();
        PressMotion.Reset();
        FocusRing.Reset();
    }
}
