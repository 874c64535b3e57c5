namespace KITRA.SceneCardStory.Top;

using System.Numerics;
using global::UI;
using KITRA.Common;
using KITRA.SceneCardStory.Data;
using VemraUtil;

/// <summary>Shelves of card tiles below one another; a shelf that leaves the view is used again.</summary>
public abstract class CardGroupList : SlidingList
{
    [Runtime]
    public Action<CardData>? OnSelect;

    /// <summary>One template for each <see cref="CardOrder.GroupKind"/>.</summary>
    public CardGroup[] groups = [];

    /// <summary>The shelves in view, in the order in which they came.</summary>
    readonly List<CardGroup> items = [];
    ObjectPool<CardGroup>[]? pools;

    public Node? GetLeftUpRt() => items.FirstOrDefault()?.GetLeftUpRt();

    /// <summary>Null while the card is out of view.</summary>
    public CardView? TileOf(CardData card) =>
        items.SelectMany(shelf => shelf.cards).FirstOrDefault(tile => tile.Card == card && tile.Node.ActiveInTree);

    protected void Show(List<CardOrder.Group> order)
    {
        pools ??= [.. groups.Select(template => new ObjectPool<CardGroup>(template.Node))];
        while (items.Count > 0)
            Release(items[^1]);
        Fill(
            order.Select(group => new LazyScrollItem
            {
                size = groups[(int)group.groupKind].Node.Size,
                onEnter = place => AddItem(group, place),
                onExit = view => Release((CardGroup)view!),
            }),
            1
        );
        var tiles = items.SelectMany(shelf => shelf.cards).Where(tile => tile.Node.Active);
        foreach (var (index, tile) in tiles.Index())
            ListEntrance.Show(tile.Node, index);
    }

    CardGroup AddItem(CardOrder.Group group, Vector3 place)
    {
        var shelf = pools![(int)group.groupKind].Get(scrollRect.Content)!;
        shelf.Node.AnchoredPosition = new(0, place.Y);
        shelf.SetSelect(card => OnSelect?.Invoke(card));
        shelf.SetItems(group);
        items.Add(shelf);
        return shelf;
    }

    void Release(CardGroup shelf)
    {
        items.Remove(shelf);
        pools![(int)shelf.kind].Return(shelf);
    }
}
