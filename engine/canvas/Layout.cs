namespace Engine;

/// <summary>A group or size fitter: places or sizes nodes when something it depends on has changed.</summary>
public interface ILayout
{
    void Arrange();
}

/// <summary>Runs marked groups: on reading a rectangle they decide, the rest before drawing, each once.</summary>
public static class Layout
{
    static readonly List<Node> marked = [];
    static int settling;

    internal static bool HasMarks => marked.Count > 0 && settling == 0;

    /// <summary>How many groups were arranged, for tests and figures.</summary>
    public static long Passes { get; private set; }

    internal static void Mark(Node node)
    {
        node.layoutMarked = true;
        marked.Add(node);
    }

    /// <summary>Settles the outermost marked group on or above a node and nothing else.</summary>
    internal static void SettleFor(Node node)
    {
        Node? outermost = null;
        for (var n = node; n != null; n = n.Parent)
            if (n.layoutMarked) outermost = n;
        if (outermost != null) Settle(outermost);
    }

    public static void SettleAll()
    {
        // Arranging may mark groups further up or down; a bound keeps two that disagree from spinning.
        for (var i = 0; i < 1000 && marked.Count > 0; i++) Settle(marked[^1]);
        foreach (var node in marked) node.layoutMarked = false;
        marked.Clear();
    }

    static void Settle(Node node)
    {
        node.layoutMarked = false;
        marked.Remove(node);
        if (node.IsDestroyed || node.layouts == null) return;
        settling++;
        try
        {
            for (var i = 0; i < node.layouts.Count; i++)
            {
                Passes++;
                node.layouts[i].Arrange();
            }
        }
        finally { settling--; }
    }

    internal static void Reset() => marked.Clear();
}
