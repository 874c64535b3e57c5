namespace Engine;

using System.Numerics;

/// <summary>A control that keys can choose, and the list that it lies in. A backdrop fills the whole screen.</summary>
readonly record struct FocusStop(Node Node, Vector2 Centre, ScrollView? List, bool IsBackdrop);

/// <summary>Finds what keys can choose now, in reading order; a list is read to its end before what lies beside it.</summary>
static class FocusStops
{
    /// <summary>What stands side by side is rarely level to the unit.</summary>
    const float RowHeight = 48;

    /// <summary>All controls whose centre a tap would reach, and those of one list that scrolling would soon bring up.</summary>
    public static List<FocusStop> Find(ScrollView? list)
    {
        var stops = new List<FocusStop>();
        foreach (ref readonly var entry in DrawOrder.Entries)
        {
            if (!entry.Graphic.TakesTouches || !entry.Graphic.IsOn)
                continue;
            if (PointerStep.Click.Find(entry.Graphic.Node) is not { } node || stops.Exists(s => s.Node == node))
                continue;
            if (!node.components.Exists(static part => part is IPointerClick { IsIdle: false }))
                continue;
            var around = ScrollView.Around(node);
            if (IsReached(node) || list != null && around == list && IsHidden(node, list))
                stops.Add(new(node, CentreOf(node), around, IsBackdrop(node)));
        }
        stops.Sort(
            static (a, b) =>
                a.IsBackdrop != b.IsBackdrop ? a.IsBackdrop.CompareTo(b.IsBackdrop)
                : a.List == b.List ? Compare(a, b)
                : Place(a).CompareTo(Place(b))
        );
        return stops;
    }

    public static bool IsBackdrop(Node node)
    {
        var from = node.ToScreen(node.Rect.Corner);
        var to = node.ToScreen(new(node.Rect.Right, node.Rect.Top));
        return from.X <= 0 && from.Y <= 0 && to.X >= Screen.Width && to.Y >= Screen.Height;
    }

    /// <summary>Whether a tap at its centre would come to it; a dialog may have opened over it, or it has slid off the screen.</summary>
    public static bool IsReached(Node node)
    {
        var centre = CentreOf(node);
        return IsOnScreen(centre) && PointerStep.Click.Find(InputSystem.HitTest(centre)?.Node) == node;
    }

    static bool IsOnScreen(Vector2 place) => place.X >= 0 && place.Y >= 0 && place.X <= Screen.Width && place.Y <= Screen.Height;

    public static bool IsListReached(ScrollView list) =>
        InputSystem.HitTest(CentreOf(list.Viewport))?.Node.IsWithin(list.Node) == true;

    public static Vector2 CentreOf(Node node) => node.ToScreen(node.Rect.Centre);

    public static Vector2 SizeOf(Node node) =>
        node.ToScreen(new(node.Rect.Right, node.Rect.Top)) - node.ToScreen(node.Rect.Corner);

    /// <summary>Whether the place lies above, below or on the rows of a list.</summary>
    public static bool IsInLineWith(ScrollView? list, Vector2 place) =>
        list is { Vertical: true } && Math.Abs(place.X - CentreOf(list.Viewport).X) <= SizeOf(list.Viewport).X / 2;

    /// <summary>The largest list that a tap would reach.</summary>
    public static ScrollView? LargestList()
    {
        ScrollView? largest = null;
        foreach (ref readonly var entry in DrawOrder.Entries)
            if (entry.Graphic.Node.Get<ScrollView>() is { IsOn: true } list && Area(list) > Area(largest) && IsListReached(list))
                largest = list;
        return largest;
    }

    static float Area(ScrollView? list) => list == null ? 0 : list.Viewport.Size.X * list.Viewport.Size.Y;

    /// <summary>Only the list's edge keeps taps from it.</summary>
    static bool IsHidden(Node node, ScrollView list) =>
        list.IsNear(node) && PointerStep.Click.Find(InputSystem.HitTest(CentreOf(node), list.Content)?.Node) == node;

    static int Compare(FocusStop a, FocusStop b)
    {
        // A map is read from left to right, a page from top to bottom.
        if (a.List is { Horizontal: true, Vertical: false })
            return Order(a.Centre.X, -a.Centre.Y).CompareTo(Order(b.Centre.X, -b.Centre.Y));
        return Order(-a.Centre.Y, a.Centre.X).CompareTo(Order(-b.Centre.Y, b.Centre.X));
    }

    /// <summary>A list stands where it begins.</summary>
    static (float, float) Place(FocusStop stop)
    {
        if (stop.List is not { } list)
            return Order(-stop.Centre.Y, stop.Centre.X);
        var view = list.Viewport;
        var corner = view.ToScreen(new(view.Rect.X, view.Rect.Top));
        return Order(-corner.Y, corner.X);
    }

    static (float, float) Order(float row, float inRow) => (MathF.Round(row / RowHeight), inRow);
}
