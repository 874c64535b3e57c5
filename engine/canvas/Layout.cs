namespace Engine;

/// <summary>
/// Runs marked groups and fitters: on reading a rectangle they decide, the rest before drawing, each once. It calls no
/// client code.
/// </summary>
public static class Layout
{
    internal enum State : byte
    {
        Settled,
        Marked,
        Arranging,
    }

    // Nodes in hidden trees are only flagged: they wait until shown or read.
    static readonly List<Node> queue = [];
    static int settling;

    /// <summary>How many nodes had their groups and fitters run, for tests and figures.</summary>
    public static long Passes { get; private set; }

    internal static bool MayDecide(Node node) => settling == 0 && (queue.Count > 0 || !node.ActiveInTree);

    internal static void Mark(Node node)
    {
        if (node.layoutState != State.Settled)
            return;
        node.layoutState = State.Marked;
        if (node.ActiveInTree)
            Enqueue(node);
    }

    /// <summary>Also for nodes that were marked while hidden and are shown now.</summary>
    internal static void Enqueue(Node node)
    {
        if (node.layoutQueued)
            return;
        node.layoutQueued = true;
        queue.Add(node);
    }

    /// <summary>Settles the outermost marked node on or above this one, then what that left marked in between.</summary>
    internal static void SettleFor(Node node)
    {
        for (var i = 0; i < 100; i++)
        {
            Node? outermost = null;
            for (var n = node; n != null; n = n.Parent)
                if (n.layoutState == State.Marked)
                    outermost = n;
            if (outermost == null)
                break;
            Run(outermost);
        }
        Trim();
    }

    public static void SettleAll()
    {
        // Arranging may mark nodes further up or down; a bound keeps two that disagree from spinning.
        for (int i = 0, limit = queue.Count * 4 + 100; i < queue.Count && i < limit; i++)
        {
            var node = queue[i];
            if (node.layoutState == State.Marked && node.ActiveInTree)
                SettleFrom(node);
        }
        foreach (var node in queue)
            node.layoutQueued = false;
        queue.Clear();
    }

    static void SettleFrom(Node node)
    {
        var outermost = node;
        for (var n = node.Parent; n != null; n = n.Parent)
            if (n.layoutState == State.Marked)
                outermost = n;
        Run(outermost);
        if (node.layoutState == State.Marked)
            Run(node);
    }

    /// <summary>For groups: a child's own groups and fitters run before it is measured.</summary>
    internal static void SettleInner(Node child)
    {
        if (child.layoutState == State.Marked)
            Run(child);
    }

    static void Run(Node node)
    {
        node.layoutState = State.Settled;
        var group = node.ActiveGroup;
        var fitter = node.ActiveFitter;
        if (node.IsDestroyed || group == null && fitter == null)
            return;
        node.layoutState = State.Arranging;
        settling++;
        Passes++;
        try
        {
            // Widths come from outside in or from texts, heights from what then stands there.
            fitter?.FitWidth();
            group?.Arrange();
            fitter?.FitHeight();
        }
        // A text or a component of the game may fail to tell its size.
        catch (Exception e)
        {
            Log.ErrorOnce($"layout of {node}", e);
        }
        finally
        {
            settling--;
            node.layoutState = State.Settled;
        }
    }

    /// <summary>Without marks left, reading rectangles costs nothing again.</summary>
    static void Trim()
    {
        while (queue.Count > 0 && queue[^1].layoutState == State.Settled)
        {
            queue[^1].layoutQueued = false;
            queue.RemoveAt(queue.Count - 1);
        }
    }

    internal static void Reset()
    {
        foreach (var node in queue)
            node.layoutQueued = false;
        queue.Clear();
    }
}
