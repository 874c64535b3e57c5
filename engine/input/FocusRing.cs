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

    /// <summary>Where the chosen control was last seen.</summary>
    static Vector2 place;

    /// <summary>Where the next step begins while nothing is chosen.</summary>
    static Vector2? start;
    static Key tapping;

    /// <summary>The control that the keys have chosen; null while the ring is hidden.</summary>
    public static Node? Current => current.Exists() && current.ActiveInTree ? current : null;

    /// <summary>Whether Enter and Space press the chosen control. Below a dialog or a story it has no say.</summary>
    public static bool TakesTapKeys => Current is { } node && IsReached(node);

    /// <summary>A key is held on a control, as a finger would be.</summary>
    public static bool IsPressing => tapping != Key.None;

    /// <summary>Says what Enter presses while no control is chosen, as the main button of a dialog.</summary>
    public static Func<Node?>? MainButton { get; set; }

    public static void Hide()
    {
        Choose(null);
        list = null;
        FocusTrail.Clear();
    }

    /// <summary>Hides the ring, and lets the next step choose this control, as the first answer to a question.</summary>
    public static void StartAt(Node node)
    {
        Hide();
        start = FocusStops.CentreOf(node);
    }

    /// <summary>Once a frame: the ring moves with its control, and goes back to where it was before a dialog opened.</summary>
    internal static void Follow()
    {
        if (Current is { } node)
            place = FocusStops.CentreOf(node);
        else if (FocusTrail.Return() is { } back)
        {
            // What was left behind is no place to come back to.
            current = null;
            Choose(back);
        }
    }

    internal static void Press(Key key, KeyModifiers modifiers, bool repeat)
    {
        if (Current?.Get<Control>() is { } control && control.TakesKey(key))
            return;
        switch (key)
        {
            case Key.Tab:
                Step((modifiers & KeyModifiers.Shift) == 0);
                Current?.Get<TextInput>()?.SelectAll();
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
                Tap(TakesTapKeys ? Current : MainFor(key), key);
                break;
        }
    }

    /// <summary>Where the whole screen can be tapped, Space goes on as well as Enter.</summary>
    static Node? MainFor(Key key) =>
        MainButton?.Invoke() is { } main && (key == Key.Enter || FocusStops.IsBackdrop(main)) ? main : null;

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
        else if (start is { } wanted)
            at = Nearest(stops, wanted, null);
        else if (current != null && List is { } shortened)
            // The chosen control has vanished, as a button does that was good for one press.
            at = Nearest(stops, place, shortened);
        else if (List is { } turned)
            // After a page was turned, the list goes on where it is seen.
            at = forward
                ? stops.FindIndex(stop => stop.Node.IsWithin(turned.Node) && IsReached(stop.Node))
                : stops.FindLastIndex(stop => stop.Node.IsWithin(turned.Node) && IsReached(stop.Node));
        var next = at < 0 && forward ? stops[0] : stops[(at + stops.Count) % stops.Count];
        // Rows of long lists are made as they come into view.
        if (List is not { Vertical: true } leaving || next.List == leaving || !leaving.ScrollOn(forward))
            Choose(next.Node);
    }

    static int Nearest(List<FocusStop> stops, Vector2 place, ScrollView? list)
    {
        var near = stops
            .Where(stop => (list == null || stop.List == list) && IsReached(stop.Node))
            .OrderBy(stop => Vector2.Distance(stop.Centre, place));
        return stops.IndexOf(near.FirstOrDefault());
    }

    static void Move(Vector2 direction)
    {
        if (Current is not { } from)
        {
            Step(true);
            return;
        }
        if (new FocusWay(from, direction, List).Find() is { } next)
            Choose(next);
        // What has opened over the chosen control, as a drop-down's list does, may lie in another direction.
        else if (List == null && !IsReached(from))
            Step(true);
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

    /// <summary>The next step leads on from this control; with none the ring is hidden.</summary>
    internal static void Choose(Node? node)
    {
        start = null;
        if (node == current)
            return;
        var old = current;
        current = node;
        if (old.Exists())
        {
            old.Get<Control>()?.Refresh();
            FocusTrail.Leave(old);
        }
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
        start = null;
        tapping = Key.None;
        MainButton = null;
        FocusTrail.Clear();
    }
}
