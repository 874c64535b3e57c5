namespace KITRA.SceneCardStory.Top;

using KITRA.SceneCardStory.Data;

/// <summary>One shelf: five columns of tiles, of which a big one takes two columns and both rows.</summary>
public sealed class CardGroup : UIBase
{
    const int Columns = 5,
        ColumnsBesideBig = 3;
    const float Gap = 16;

    public CardOrder.GroupKind kind;
    public CardView[] cards = [];

    protected override void OnCreate()
    {
        foreach (var (slot, tile) in cards.Index())
        {
            var (column, row) = CellOf(slot);
            var span = slot == 0 ? 2 : 1;
            var rows = kind == CardOrder.GroupKind.AllSmall ? 1f : 2f;
            tile.Node.AnchorMin = new((float)column / Columns, 1 - (row + span) / rows);
            tile.Node.AnchorMax = new((float)(column + span) / Columns, 1 - row / rows);
            tile.Node.OffsetMin = new(Gap / 2);
            tile.Node.OffsetMax = new(-Gap / 2);
        }
    }

    (int Column, int Row) CellOf(int slot)
    {
        if (kind == CardOrder.GroupKind.AllSmall)
            return (slot - 1, 0);
        var isBigLeft = kind == CardOrder.GroupKind.LeftBig;
        if (slot == 0)
            return (isBigLeft ? 0 : ColumnsBesideBig, 0);
        var (row, column) = Math.DivRem(slot - 1, ColumnsBesideBig);
        return (isBigLeft ? column + 2 : column, row);
    }

    public void SetItems(CardOrder.Group group)
    {
        foreach (var (slot, tile) in cards.Index())
        {
            SetActive(tile, group.cards[slot] != null);
            if (group.cards[slot] is { } card)
                tile.Init(card);
        }
    }

    public void SetSelect(Action<CardData> onSelect)
    {
        foreach (var tile in cards)
            tile.OnSelect = onSelect;
    }

    public Node GetLeftUpRt() => cards[kind == CardOrder.GroupKind.LeftBig ? 0 : 1].Node;
}
