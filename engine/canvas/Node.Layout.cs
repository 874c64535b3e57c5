namespace Engine;

public sealed partial class Node
{
    internal LayoutGroup? group;
    internal SizeFitter? fitter;
    internal Layout.State layoutState;
    internal bool layoutQueued;

    internal LayoutGroup? ActiveGroup => group is { enabled: true } && group.Exists() ? group : null;
    internal SizeFitter? ActiveFitter => fitter is { enabled: true } && fitter.Exists() ? fitter : null;

    /// <summary>Tells the groups and fitters that place this node's children or follow its contents that these have changed.</summary>
    public void MarkLayout() => MarkLayout(false);

    /// <param name="around">The node itself changed its size: the group that it stands in must know.</param>
    internal void MarkLayout(bool around)
    {
        for (var node = this; node != null; node = node.Parent, around = false)
        {
            if (node.group != null || node.fitter != null)
            {
                // Its own pass is on the way: whoever started that measures it afterwards.
                if (node.layoutState == Layout.State.Arranging && !around)
                    return;
                Layout.Mark(node);
            }
            if (node.Parent is not { } above || above.group == null && above.fitter == null)
                return;
            if (!around && node.fitter == null && above.fitter == null)
                return;
        }
    }

    void Settle()
    {
        if (Layout.MayDecide(this))
            Layout.SettleFor(this);
    }
}
