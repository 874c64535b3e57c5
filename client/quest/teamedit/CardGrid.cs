/*
 * Lays entries out in columns under a scroll view. Fill works out the columns, makes one
 * LazyScrollItem per entry and gives them to the scroll controller, whose enter and exit callbacks
 * take cells from the pool and return them. nowActiveCards holds the cells in use, which lets Fill
 * clear the grid before it lists new cards or fits a new width.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using System.Numerics;
using global::UI;
using VemraUtil;

/// <summary>A scrolling grid of cards of one size. Only the cells in view exist; they are reused as it scrolls.</summary>
public sealed class CardGrid : UIBase
{
    public required ScrollView scrollRect;
    public required EditCardUI cardClone;

    /// <summary>The least room around each cell.</summary>
    public Vector2 spacing;

    readonly List<EditCardUI> nowActiveCards = [];
    ObjectPool<EditCardUI>? cardPool;
    LazyScrollController? lazyScrollController;

    public IReadOnlyList<EditCardUI> Cells => nowActiveCards;

    /// <summary>Lists the remove entry and then the cards, from the top.</summary>
    public void Fill(TeamEditModalUI dialog, IEnumerable<CardDataManager.CardData> cards)
    {
        var content = scrollRect.Content!;
        var cellSize = cardClone.Node.Size;
        // One gap lies at the left edge and one after each cell: a width of 500, spacing 10 and
        // cells of 100 give 490 / 110, so 4 columns, and a step of 490 / 4 = 122.5 spreads the
        // leftover. At least 1 column avoids a division by zero.
        var columns = Math.Max(1, (int)((content.Width - spacing.X) / (cellSize.X + spacing.X)));
        var step = new Vector2((content.Width - spacing.X) / columns, cellSize.Y + spacing.Y);
        cardPool ??= new(cardClone.Node);
        lazyScrollController ??= new(scrollRect, spacing.Y, spacing.Y, bReuseItem: true);
        CardListReset();

        List<LazyScrollItem?> items =
        [
            .. cards
                .Prepend(null)
                .Select(
                    (card, index) =>
                        new LazyScrollItem
                        {
                            pos = GetItemPos(index, columns, step),
                            size = cellSize,
                            onEnter = position => AddCard(dialog, card, position),
                            onExit = cell => ReturnCharacterCard((EditCardUI)cell!),
                        }
                ),
        ];
        // Rounds up to whole rows: 9 entries in 4 columns give (9 + 3) / 4 = 3. The remove entry
        // is among them.
        content.Height = Math.Max(scrollRect.Viewport.Height, spacing.Y + (items.Count + columns - 1) / columns * step.Y);
        lazyScrollController.SetItem(items);
        scrollRect.StopMovement();
        scrollRect.VerticalPosition = 1;
        lazyScrollController.OnScrollValueChanged(default);
    }

    protected override void OnDestroy()
    {
        lazyScrollController?.Dispose();
        base.OnDestroy();
    }

    void CardListReset()
    {
        // ReturnCharacterCard removes the cell from this list, which would break a foreach over
        // it.
        while (nowActiveCards.Count > 0)
            ReturnCharacterCard(nowActiveCards[^1]);
    }

    EditCardUI AddCard(TeamEditModalUI dialog, CardDataManager.CardData? card, Vector3 topLeft)
    {
        var cell = cardPool!.Get(scrollRect.Content)!;
        cell.Node.AnchoredPosition = new(topLeft.X, topLeft.Y);
        cell.Initialize(dialog, card);
        nowActiveCards.Add(cell);
        return cell;
    }

    void ReturnCharacterCard(EditCardUI cell)
    {
        nowActiveCards.Remove(cell);
        cardPool!.Return(cell);
        cell.OnReturnPoolEvent();
    }

    /// <summary>
    /// In 4 columns, index 5 lands in column 1 of row 1; y falls because rows run down from the
    /// top.
    /// </summary>
    Vector3 GetItemPos(int index, int columns, Vector2 step) =>
        new(spacing.X + index % columns * step.X, -spacing.Y - index / columns * step.Y, 0);
}
