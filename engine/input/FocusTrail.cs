namespace Engine;

/// <summary>Remembers what keys had chosen below a dialog or another screen, for when the player comes back to it.</summary>
static class FocusTrail
{
    static readonly List<Node> covered = [];

    /// <summary>The keys go elsewhere; the control counts only if something has come over it meanwhile.</summary>
    public static void Leave(Node node)
    {
        if (FocusStops.IsReached(node) || ScrollView.Around(node) is { } list && FocusStops.IsListReached(list))
            return;
        covered.Remove(node);
        covered.Add(node);
    }

    /// <summary>The latest one that can be reached again.</summary>
    public static Node? Return()
    {
        covered.RemoveAll(static node => !node.Exists());
        var at = covered.FindLastIndex(static node => node.ActiveInTree && FocusStops.IsReached(node));
        if (at < 0)
            return null;
        var back = covered[at];
        covered.RemoveRange(at, covered.Count - at);
        return back;
    }

    public static void Clear() => covered.Clear();
}
