namespace KITRA.SceneContacts;

using KITRA.Network.Response;
using PosData = KITRA.SceneContacts.EnhanceTreeCsvManager.EnhanceTreePosData;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>Works out which nodes of a tree can be unlocked, which are locked and which are still hidden.</summary>
public static class TreeStates
{
    public static NodeType Kind(this TreeNode node) => (NodeType)node.node_type;

    public static UnlockStatus State(this TreeNode node) => (UnlockStatus)node.unlock_status;

    public static bool IsReleased(this TreeNode node) => node.State() == UnlockStatus.released;

    public static TreeNode? NodeNo(this CardTree tree, int no) => Array.Find(tree.tree, node => node.node_no == no);

    /// <summary>Writes the states into the nodes. <paramref name="meetsNeeds"/> tells whether level, skill and items suffice.</summary>
    public static void Derive(CardTree tree, List<PosData> layout, Func<TreeNode, bool> meetsNeeds)
    {
        // A state travels at least one node a pass; the bound stops a layout that runs in a circle.
        var hasChanged = true;
        for (var pass = 0; hasChanged && pass <= tree.tree.Length; pass++)
        {
            hasChanged = false;
            foreach (var node in tree.tree)
            {
                if (node.IsReleased() || RowOf(layout, node.node_no) is not { pres.Length: > 0 } row)
                    continue;
                var state = StateOf(row, meetsNeeds(node), tree, layout);
                hasChanged |= state != node.State();
                node.unlock_status = (int)state;
            }
        }
    }

    public static bool IsBeforeNodeNoOpen(CardTree tree, List<PosData> layout, TreeNode node) =>
        RowOf(layout, node.node_no)?.pres.Any(no => tree.NodeNo(no)?.IsReleased() == false) ?? false;

    public static PosData? RowOf(List<PosData> layout, int no) => layout.Find(row => row.Id == no);

    static UnlockStatus StateOf(PosData row, bool meetsNeeds, CardTree tree, List<PosData> layout)
    {
        var state = UnlockStatus.releaseable;
        foreach (var no in row.pres)
        {
            var before = tree.NodeNo(no);
            var beforeRow = before == null ? null : RowOf(layout, no);
            var isPending = beforeRow != null && !before!.IsReleased();
            if (
                isPending
                && (before!.State() == UnlockStatus.notShow || beforeRow!.lockMass || before!.Kind() == NodeType.blooming)
            )
                state = UnlockStatus.notShow;
            else if (!meetsNeeds || isPending && state != UnlockStatus.notShow)
                state = UnlockStatus.unreleseable;
        }
        return state;
    }
}
