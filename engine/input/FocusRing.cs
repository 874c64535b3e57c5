namespace Engine;

using System.Numerics;

/// <summary>
/// Lets keys do what a finger does: Tab and arrows go from control to control, Enter and Space tap there, Page Up and
/// Page Down scroll.
/// </summary>
public static class FocusRing
{
    static readonly PointerEvent tap = new(),
        turn = new();
    static Node? current;

    /// <summary>Where the keys are. Its rows may vanish while it scrolls, the chosen one too.</summary>
    static ScrollView? list;
    static Key tapping;

    /// <summary>The control that the keys have chosen; null while the ring is hidden.</summary>
    public static Node? Current => current.Exists() && current.ActiveInTree ? current : null;

    /// <summary>Says what Enter presses while no control is chosen, as the main button of a dialog.</summary>
    public static Func<Node?>? MainButton { get; set; }

    public static void Hide()
    {
        Choose(null);
        list = null;
    }

    internal static void Press(Key key, KeyModifiers modifiers, bool repeat)
    {
        if (Current?.Get<Control>() is { } control && control.TakesKey(key))
            return;
        switch (key)
        {
            case Key.Tab:
                Step((modifiers & KeyModifiers.Shift) == 0);
                break;
            case Key.Left:
                Move(new(-1, 0));
                break;
            case Key.Right:
                Move(new(1, 0));
                break;
            case Key.Up:
                Move(new(0, 1));
                break;
            case Key.Down:
                Move(new(0, -1));
                break;
            case Key.PageUp or Key.PageDown:
                TurnPage(key == Key.PageDown);
                break;
            case Key.Enter or Key.Space when !repeat:
                Tap(
                    Current is { } node && IsReached(node) ? node
                        : key == Key.Enter ? MainButton?.Invoke()
                        : null,
                    key
                );
                break;
        }
    }

    /// <summary>Taps a control for as long as the key is held.</summary>
    internal static void Tap(Node? node, Key key)
    {
        if (node == null || tapping != Key.None)
            return;
        tapping = key;
        InputSystem.Press(tap, FocusStops.CentreOf(node));
    }

    internal static void LetGo(Key key)
    {
        if (key != tapping || key == Key.None)
            return;
        tapping = Key.None;
        tap.Hit = InputSystem.HitTest(tap.Position);
        InputSystem.Release(tap, true);
    }

    internal static void Cancel()
    {
        if (tapping == Key.None)
            return;
        tapping = Key.None;
        InputSystem.Cancel(tap);
    }

    /// <summary>Whether a tap at its centre would come to it; a dialog may have opened over it.</summary>
    public static bool IsReached(Node node) => FocusStops.IsReached(node);

    static void Step(bool forward)
    {
        var stops = FocusStops.Find(List);
        if (stops.Count == 0)
            return;
        var at = stops.FindIndex(static stop => stop.Node == Current);
        if (at >= 0)
            at += forward ? 1 : -1;
        else if (List is { } turned)
            // After a page was turned, the list goes on where it is seen.
            at = forward
                ? stops.FindIndex(stop => stop.Node.IsWithin(turned.Node) && IsReached(stop.Node))
                : stops.FindLastIndex(stop => stop.Node.IsWithin(turned.Node) && IsReached(stop.Node));
        var next = at < 0 && forward ? stops[0] : stops[(at + stops.Count) % stops.Count];
        // Rows of long lists are made as they come into view.
        if (List is not { } leaving || next.List == leaving || !leaving.ScrollOn(forward))
            Choose(next.Node);
    }

    static void Move(Vector2 direction)
    {
        if (Current is not { } from)
        {
            Step(true);
            return;
        }
        var centre = FocusStops.CentreOf(from);
        Node? best = null;
        var shortest = (Leaves: true, Length: float.MaxValue);
        foreach (var stop in FocusStops.Find(List))
        {
            var way = stop.Centre - centre;
            var along = Vector2.Dot(way, direction);
            if (along < 1 || stop.Node == from)
                continue;
            var sideways = (way - along * direction).Length();
            // The next row of a list comes before what lies nearer beside the list.
            var leaves = List == null || stop.List != List || sideways > along;
            if (leaves && !IsReached(stop.Node))
                continue;
            // Sideways counts twice: the eye follows the row.
            var length = (leaves, along + 2 * sideways);
            if (length.CompareTo(shortest) >= 0)
                continue;
            best = stop.Node;
            shortest = length;
        }
        if (best != null)
            Choose(best);
    }

    /// <summary>Scrolls the list that the keys are in, or else the largest one, as a wheel would.</summary>
    static void TurnPage(bool forward)
    {
        if ((List ?? FocusStops.LargestList()) is not { } turned)
            return;
        Choose(null);
        list = turned;
        turn.Position = FocusStops.CentreOf(turned.Viewport);
        turn.Wheel = new(0, forward ? -turned.PageSteps : turned.PageSteps);
        PointerStep.Wheel.SendTo(turned.Node, turn);
    }

    /// <summary>A dialog may have opened over it.</summary>
    static ScrollView? List => list is { IsActive: true } && FocusStops.IsListReached(list) ? list : null;

    static void Choose(Node? node)
    {
        if (node == current)
            return;
        var old = current;
        current = node;
        if (old.Exists())
            old.Get<Control>()?.Refresh();
        if (node == null)
            return;
        list = ScrollView.Around(node);
        list?.Reveal(node);
        node.Get<Control>()?.Refresh();
        FocusRingView.Show();
    }

    internal static void Reset()
    {
        current = null;
        list = null;
        tapping = Key.None;
        MainButton = null;
    }
}
