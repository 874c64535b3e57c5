namespace Engine;

using System.Numerics;

/// <summary>Lets keys do what a finger does: Tab and arrows go from control to control, Enter and Space tap there.</summary>
public static class FocusRing
{
    readonly record struct Stop(Node Node, Vector2 Centre);

    static readonly PointerEvent tap = new();
    static Node? current;
    static Key tapping;

    /// <summary>The control that the keys have chosen; null while the ring is hidden.</summary>
    public static Node? Current => current.Exists() && current.ActiveInTree ? current : null;

    public static void Hide() => Choose(null);

    internal static void Press(Key key, KeyModifiers modifiers, bool repeat)
    {
        if (Current?.Get<Control>() is { } control && control.TakesKey(key))
            return;
        switch (key)
        {
            case Key.Tab:
                Step((modifiers & KeyModifiers.Shift) != 0 ? -1 : 1);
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
            case Key.Enter or Key.Space when !repeat && tapping == Key.None && Current is { } node && IsReached(node):
                tapping = key;
                InputSystem.Press(tap, CentreOf(node));
                break;
        }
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

    static void Step(int by)
    {
        var stops = Stops();
        if (stops.Count == 0)
            return;
        var at = stops.FindIndex(static s => s.Node == Current);
        Choose(
            stops[
                at < 0
                    ? by > 0
                        ? 0
                        : stops.Count - 1
                    : (at + by + stops.Count) % stops.Count
            ].Node
        );
    }

    static void Move(Vector2 direction)
    {
        if (Current is not { } from)
        {
            Step(1);
            return;
        }
        var centre = CentreOf(from);
        Node? best = null;
        var shortest = float.MaxValue;
        foreach (var stop in Stops())
        {
            var way = stop.Centre - centre;
            var along = Vector2.Dot(way, direction);
            if (along < 1 || stop.Node == from)
                continue;
            // Sideways counts twice: the eye follows the row.
            var length = along + 2 * (way - along * direction).Length();
            if (length < shortest)
            {
                best = stop.Node;
                shortest = length;
            }
        }
        if (best != null)
            Choose(best);
    }

    /// <summary>All controls whose centre a tap would reach, in reading order.</summary>
    static List<Stop> Stops()
    {
        var stops = new List<Stop>();
        foreach (ref readonly var entry in DrawOrder.Entries)
        {
            if (!entry.Graphic.TakesTouches || !entry.Graphic.IsOn)
                continue;
            if (PointerStep.Click.Find(entry.Graphic.Node) is not { } node || stops.Exists(s => s.Node == node))
                continue;
            if (IsReached(node))
                stops.Add(new(node, CentreOf(node)));
        }
        // Rows of 48: what stands side by side is rarely level to the unit.
        return [.. stops.OrderByDescending(static s => MathF.Round(s.Centre.Y / 48)).ThenBy(static s => s.Centre.X)];
    }

    /// <summary>Whether a tap at its centre would come to it; a dialog may have opened over it.</summary>
    internal static bool IsReached(Node node) => PointerStep.Click.Find(InputSystem.HitTest(CentreOf(node))?.Node) == node;

    static Vector2 CentreOf(Node node) => node.ToScreen(node.Rect.Centre);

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
        node.Get<Control>()?.Refresh();
        FocusRingView.Show();
    }

    internal static void Reset()
    {
        current = null;
        tapping = Key.None;
    }
}
