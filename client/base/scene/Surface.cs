namespace KITRA;

using System.Numerics;

/// <summary>A node that handles taps, and a point on the screen at which a tap reaches it.</summary>
readonly record struct TapTarget(Node Node, Vector2 Point);

/// <summary>The topmost screen or dialog: everything drawn from the frontmost graphic on that keeps all taps from what lies behind.</summary>
sealed class Surface
{
    /// <summary>Places tried within a rectangle, as shares of its size, the centre first.</summary>
    static readonly Vector2[] inside = [new(.5f, .5f), new(.25f, .5f), new(.75f, .5f), new(.5f, .2f), new(.5f, .8f)];

    /// <summary>All that a dialog leaves of its backdrop.</summary>
    static readonly Vector2[] corners = [new(.03f, .03f), new(.97f, .97f)];

    readonly DrawEntry[] all = DrawOrder.Entries.ToArray();
    readonly int cover;

    public Surface() => cover = Math.Max(0, Array.FindLastIndex(all, IsCover));

    public IEnumerable<DrawEntry> Entries => all.Skip(cover).Where(IsVisible);

    public IEnumerable<Text> Labels =>
        Entries.Select(entry => entry.Graphic).OfType<Text>().Where(label => label.Value.Length > 0);

    /// <summary>What a tap can reach now, frontmost first; a lesson's shade lets taps through its holes.</summary>
    public List<TapTarget> Targets()
    {
        var targets = new List<TapTarget>();
        var first = cover < all.Length && all[cover].Graphic is HoleShade ? 0 : cover;
        for (var i = all.Length - 1; i >= first; i--)
        {
            if (!InputSystem.TakesTouches(all[i]) || !IsVisible(all[i]))
                continue;
            var node = InputSystem.ClickTarget(all[i].Graphic.Node);
            if (node == null || node.Get<Control>() is { IsInteractable: false } || targets.Exists(known => known.Node == node))
                continue;
            foreach (var point in Points(all[i].Graphic.Node, inside.Concat(corners)))
                if (InputSystem.ClickTarget(InputSystem.HitTest(point)?.Node) == node)
                {
                    targets.Add(new(node, point));
                    break;
                }
        }
        return targets;
    }

    /// <summary>A few points well inside the node's rectangle that lie on the screen.</summary>
    public static IEnumerable<Vector2> PointsInside(Node node) => Points(node, inside);

    static IEnumerable<Vector2> Points(Node node, IEnumerable<Vector2> shares)
    {
        var rect = node.Rect;
        var corner = new Vector2(rect.X, rect.Y);
        return shares.Select(share => node.ToScreen(corner + share * node.Size)).Where(point => !IsOutside(point));
    }

    public static bool IsOutside(Vector2 point) =>
        point.X < -1 || point.Y < -1 || point.X > Screen.Width + 1 || point.Y > Screen.Height + 1;

    /// <summary>Whether the node is about as large as the screen, and lies on it.</summary>
    public static bool FillsScreen(Node node)
    {
        var rect = node.Rect;
        var one = node.ToScreen(new(rect.X, rect.Y));
        var other = node.ToScreen(new(rect.Right, rect.Top));
        var size = Vector2.Min(Vector2.Max(one, other), Screen.Size) - Vector2.Max(Vector2.Min(one, other), Vector2.Zero);
        return size.X > Screen.Width * .95f && size.Y > Screen.Height * .95f;
    }

    static bool IsCover(DrawEntry entry) => InputSystem.TakesTouches(entry) && FillsScreen(entry.Graphic.Node);

    static bool IsVisible(DrawEntry entry) =>
        entry.Graphic.Exists()
        && entry.Graphic.IsActive
        && DrawOrder.Alpha(entry.Scope) * (entry.Graphic.TakesTouches ? 1 : entry.Graphic.Alpha) > .05f
        && entry.Graphic.IsInView();
}
