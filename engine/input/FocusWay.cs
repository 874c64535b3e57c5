namespace Engine;

using System.Numerics;

/// <summary>Finds where an arrow key leads, as the eye would go from the chosen control.</summary>
readonly struct FocusWay(Node from, Vector2 direction, ScrollView? list)
{
    readonly Vector2 centre = FocusStops.CentreOf(from),
        size = FocusStops.SizeOf(from);

    /// <summary>Null if there is nothing in that direction.</summary>
    public Node? Find()
    {
        Node? best = null;
        (bool, bool, bool, float) least = default;
        foreach (var stop in FocusStops.Find(list))
        {
            if (stop.Node == from || EffortTo(stop) is not { } effort || best != null && effort.CompareTo(least) >= 0)
                continue;
            best = stop.Node;
            least = effort;
        }
        return best;
    }

    /// <summary>
    /// How far the eye has to go to a control; what comes first weighs more than all that follows. Null if it does not lie
    /// in that direction, or nobody could press it there.
    /// </summary>
    (bool IsBackdrop, bool LeavesList, bool IsBeside, float Length)? EffortTo(FocusStop stop)
    {
        var way = stop.Centre - centre;
        var along = Vector2.Dot(way, direction);
        if (along < 1)
            return null;
        var sideways = (way - along * direction).Length();
        // The next row of a list comes before what lies nearer beside the list.
        var leaves = list == null || stop.List != list || sideways > along;
        if (leaves && !FocusStops.IsReached(stop.Node))
            return null;
        var stopSize = FocusStops.SizeOf(stop.Node);
        // What stands above the chosen control is hardly on its left, even if its middle is.
        var isBeside = along < Math.Max(Along(size), Along(stopSize)) / 2;
        // The eye follows row and column: a way past both edges counts twice, one to the middle of something wide hardly.
        var past = Math.Max(0, sideways - Across(size + stopSize) / 2);
        // A row reaches across its list, even if all that can be pressed in it stands at its end.
        if (direction.X == 0 && stop.List != list && FocusStops.IsInLineWith(stop.List, centre))
        {
            sideways /= 2;
            past = 0;
        }
        return (stop.IsBackdrop, leaves, isBeside, along + sideways / 2 + 2 * past);
    }

    float Along(Vector2 size) => Math.Abs(Vector2.Dot(size, direction));

    float Across(Vector2 size) => Math.Abs(size.X * direction.Y) + Math.Abs(size.Y * direction.X);
}
