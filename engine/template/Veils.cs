namespace Engine;

public sealed partial class Node
{
    /// <summary>Its pictures still load: it is not drawn yet, but covers what lies below.</summary>
    internal bool IsVeiled { get; set; }
}

/// <summary>Copies that wait for their pictures, a quarter of a second at most.</summary>
static class Veils
{
    const double Longest = .25;

    static readonly List<(Node Node, IOperation Loading, double Until)> all = [];

    /// <summary>Drawing puts this over a waiting copy.</summary>
    public static Group Cover { get; } = new() { alpha = 0, IsOn = true };

    public static void Add(Node node, IOperation loading)
    {
        node.IsVeiled = true;
        all.Add((node, loading, Clock.RealTime + Longest));
    }

    /// <summary>Whether a node is not to be seen yet: its clips wait, so that nobody misses how it opens.</summary>
    public static bool Covers(Node node)
    {
        if (all.Count == 0)
            return false;
        for (var at = node; at != null; at = at.Parent)
            if (at.IsVeiled)
                return true;
        return false;
    }

    public static void Update()
    {
        for (var i = all.Count - 1; i >= 0; i--)
        {
            var (node, loading, until) = all[i];
            if (!loading.IsFinished && Clock.RealTime < until)
                continue;
            node.IsVeiled = false;
            Tree.Changed();
            all.RemoveAt(i);
        }
    }

    public static void Reset() => all.Clear();
}
