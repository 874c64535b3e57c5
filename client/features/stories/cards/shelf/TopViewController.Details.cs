namespace KITRA.SceneCardStory.Top;

using KITRA.SceneCardStory.Data;
using KITRA.SceneCardStory.Detail;

// The pair of detail lists that lie over the shelves and follow the tabs.
public sealed partial class TopViewController
{
    /// <summary>The card, the story's index, and how far the list is scrolled.</summary>
    [Runtime]
    public Action<CardData, int, float>? OnSelectStory;

    [Runtime]
    public Action<string, float>? OnHashtag;

    [Runtime]
    public Action? DidOpenDetail,
        WillCloseDetail;
    public required DetailViewController detailViewOrig;

    readonly DoubleBuffer<DetailViewController> buffDetail = new();

    /// <summary>The card whose tile was tapped comes first in the tab that it was tapped in, until the player sorts the list.</summary>
    CardData? selectedCard;
    int detailTabIndex;

    public bool IsOpenDetail { get; private set; }

    void PrepareDetails(Camera? cameraShare, StillManager stillManager)
    {
        SlidingList.Double(detailViewOrig, buffDetail);
        foreach (var view in buffDetail.Buffer)
        {
            view.CameraShare = cameraShare;
            view.StillManager = stillManager;
            view.OnSwipe = OnSwipe;
            view.OnMore = (card, index) => OnSelectStory?.Invoke(card, index, view.scrollRect.VerticalPosition);
            view.OnHashtag = tag => OnHashtag?.Invoke(tag, view.scrollRect.VerticalPosition);
            view.OnTop = () =>
            {
                SelectRecommend();
                OnTop?.Invoke();
            };
        }
    }

    /// <param name="tab">Where the card was tapped.</param>
    /// <param name="position">Of the list in the present tab.</param>
    public IEnumerator OpenDetail(CardData card, int tab, float position)
    {
        if (!IsOpenDetail)
        {
            IsOpenDetail = true;
            detailTabIndex = tab;
            selectedCard = card;
            FillDetails(CurrentSelectTabIndex, position);
            OnTabOff();
            yield return buffDetail.Current.Open(false, card, tabWindow.TileOf(card));
            tabWindow.SetVisible(false);
        }
        // A story may have been bought in the search meanwhile.
        UpdateDetailCostNumAll();
        DidOpenDetail?.Invoke();
    }

    public IEnumerator CloseDetail()
    {
        WillCloseDetail?.Invoke();
        SetStillUpdatable(false);
        tabWindow.SetVisible(true);
        RefillShelves();
        OnTabOn();
        yield return buffDetail.Current.Close();
        SetActive(buffDetail.Current, false);
        IsOpenDetail = false;
    }

    void FillDetails(int tab, float position)
    {
        SetActive(buffDetail.Current, true);
        buffDetail.Current.SetItems(GetCards(tab), tab == detailTabIndex ? selectedCard : null, tab, position);
    }

    void SlideDetails(int tab, int direction)
    {
        SetStillUpdatable(false);
        buffDetail.Swap();
        FillDetails(tab, 1);
        buffDetail.Current.anmInOut.In(bImmediate: true);
        StartRoutine(SlidingList.MoveWindow(buffDetail, direction));
    }

    public CardDetail? RowOf(CardData card) => buffDetail.Current.RowOf(card);

    public void UpdateDetailCostNum(CardData card, int index) => buffDetail.Current.UpdateCostNum(card, index);

    public void UpdateDetailCostNumAll() => buffDetail.Current.UpdateCostNumAll();

    public void SetStillUpdatable(bool flag) => buffDetail.Current.IsStillUpdatable = flag;
}
