/*
 * Builds a row of thumbnails and keeps exactly one of them marked as selected. Taps call Select
 * with their own index, while the arrows and swipes go through OnPage, which works out the
 * neighbour and then calls Select as well. Select moves the mark, scrolls the thumbnail into view
 * and reports its card through OnSelect. Init has to run first, as it fills the list and attaches
 * the input handlers.
 */
namespace KITRA.Modal.Pickup;

using KITRA.Common;
using KITRA.Common.Card;

/// <summary>The strip of featured cards: a tap, an arrow or a swipe selects one.</summary>
public sealed class CardListViewController : UIBase
{
    const float ScrollSeconds = .25f,
        Padding = 10;

    public required CardListItem listItemPrefab;
    public required UIEventTrigger swipeEventTrigger;
    public required ScrollView scrollRect;
    public required Modal.Button buttonPageL,
        buttonPageR;

    readonly List<CardListItem> cards = [];
    int selected;

    public Action<ICardData>? OnSelect { get; set; }

    /// <summary>Selects the first card without telling anybody.</summary>
    public void Init(List<ICardData> cardDatas)
    {
        foreach (var card in cards)
            card.Node.Destroy();
        cards.Clear();
        foreach (var data in cardDatas)
        {
            if (Instantiate(listItemPrefab, scrollRect.Content) is not { } item)
                return;
            // A local copy for the closure: cards.Count read at the time of the tap would give the
            // final number of cards instead.
            var index = cards.Count;
            item.Node.Active = true;
            item.Init(data, () => Select(index));
            item.IsSelected = index == 0;
            cards.Add(item);
        }
        selected = 0;
        buttonPageL.SetButtonListener(() => OnPage(-1), false);
        buttonPageR.SetButtonListener(() => OnPage(1), false);
        swipeEventTrigger.onEndDrag = OnSwiped;
    }

    void OnSwiped(PointerEvent drag)
    {
        var direction = SwipeScrollRect.SwipeProc(drag);
        if (direction == SwipeScrollRect.SwipeDir.None)
            return;
        SePlayer.PlaySE(SeId.Select, false);
        // A swipe to the left pulls the next card in, so it counts as +1.
        OnPage(direction == SwipeScrollRect.SwipeDir.Left ? 1 : -1);
    }

    /// <summary>Wraps around at both ends.</summary>
    void OnPage(int dir)
    {
        // Adding the count keeps the remainder from going negative: with 5 cards, -1 from index 0
        // gives 4 % 5 = 4, and +1 from index 4 gives 10 % 5 = 0.
        if (cards.Count > 0)
            Select((selected + dir + cards.Count) % cards.Count);
    }

    void Select(int index)
    {
        // Off before on, so that tapping the selected card again leaves it marked.
        cards[selected].IsSelected = false;
        selected = index;
        cards[index].IsSelected = true;
        RepositionScrollView(cards[index].Node);
        OnSelect?.Invoke(cards[index].CardData!);
    }

    void RepositionScrollView(Node item)
    {
        if (scrollRect.Content is not { } content)
            return;
        var viewWidth = scrollRect.Viewport.Width;
        var left = item.LocalPosition.X + item.Rect.X - content.Rect.X;
        var from = content.AnchoredPosition.X;
        // Scrolls only as far as needed to show the card with its padding. With a view of 300, a
        // card of 100 at left 400 and from 0, the range is -390 to -210, so to becomes -210 and
        // the card ends at 290. Math.Clamp throws if the lower limit exceeds the upper, so card
        // and both paddings must fit the view.
        var to = Math.Clamp(from, Padding - left, viewWidth - Padding - left - item.Width);
        // Keeps the strip from being pulled past its ends; content narrower than the view stays at
        // 0.
        to = Math.Clamp(to, Math.Min(0, viewWidth - content.Width), 0);
        scrollRect.StopMovement();
        Tween.Run(
            content,
            share => content.AnchoredPosition = content.AnchoredPosition with { X = float.Lerp(from, to, share) },
            ScrollSeconds,
            Curve.Names["out"]
        );
    }
}

/// <summary>One thumbnail of the strip.</summary>
public sealed class CardListItem : UIBase
{
    public required Modal.Button button;
    public required CardSUI cardS;
    public required Node goSelected;

    public ICardData? CardData { get; private set; }

    public bool IsSelected
    {
        set => goSelected.Active = value;
    }

    /// <summary>
    /// Has to run before the item can be selected, because Select passes CardData on as not null.
    /// </summary>
    public void Init(ICardData cardData, Action onSelect)
    {
        CardData = cardData;
        cardS.InitCatalogue(cardData.CardId);
        cardS.SetRankMark(false);
        button.SetButtonListener(onSelect, false);
    }
}
