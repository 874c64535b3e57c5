namespace KITRA.SceneContacts;

using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>Applies what a value or rank node gives to the stores ahead of the server's answer, and can take it back.</summary>
public sealed class EarlyUnlock
{
    public const int LevelsPerRank = 10;

    // Each step writes to the row that it changed: if an answer has replaced that row since, the answer stands.
    readonly Stack<Action> undo = [];

    public EarlyUnlock(AnyCard card, TreeNode node)
    {
        if (node.Kind() == NodeType.enhance)
            RaiseValues(card, node);
        else if (node.Kind() == NodeType.rankup)
            RaiseRank(card, node);
    }

    public void Undo()
    {
        while (undo.TryPop(out var step))
            step();
    }

    void RaiseRank(AnyCard card, TreeNode node)
    {
        card.Rank++;
        card.MaxLevel += LevelsPerRank;
        undo.Push(() =>
        {
            card.Rank--;
            card.MaxLevel -= LevelsPerRank;
        });
        foreach (var reward in node.reward)
            Remember(ItemDataManager.Get(reward.item_id))?.free_count += reward.get_count;
    }

    void RaiseValues(AnyCard card, TreeNode node)
    {
        var before = card.Params;
        int Raised(SinsType sin) =>
            before[(int)sin] + node.sin_bonus.Where(bonus => bonus.sin == (int)sin).Sum(bonus => bonus.bonus_count);
        card.Params = new(
            Raised(SinsType.pride),
            Raised(SinsType.greed),
            Raised(SinsType.envy),
            Raised(SinsType.wrath),
            Raised(SinsType.lust),
            Raised(SinsType.glutony),
            Raised(SinsType.sloth)
        );
        undo.Push(() => card.Params = before);

        Remember(ItemDataManager.GetVirtual());
        ItemDataManager.SubVozed(node.money);
        foreach (var cost in node.cost)
        {
            Remember(ItemDataManager.Get(cost.item_id));
            ItemDataManager.SubItem(cost.item_id, cost.need_count);
        }

        var pin = ResponseCache.CardGetTree?.card_tree.pin_position ?? 0;
        Answer(card, node, UnlockStatus.released, node.node_id);
        undo.Push(() => Answer(card, node, UnlockStatus.releaseable, pin));
    }

    /// <summary>Leaves an answer like the server's for the tree to draw.</summary>
    static void Answer(AnyCard card, TreeNode node, UnlockStatus state, int pin)
    {
        node.unlock_status = (int)state;
        ResponseCache.CardOpenNode = new()
        {
            card_tree = new()
            {
                card_id = card.CardId,
                pin_position = pin,
                tree = [node],
            },
        };
    }

    Network.Response.Item.List? Remember(ItemDataManager.ItemData? item)
    {
        if (item?.Data is not { } row)
            return null;
        var counts = (row.paid_count, row.free_count);
        undo.Push(() => (row.paid_count, row.free_count) = counts);
        return row;
    }
}
