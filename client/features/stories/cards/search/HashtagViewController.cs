namespace KITRA.SceneCardStory.Hashtag;

using KITRA.SceneCardStory.Data;
using KITRA.SceneCardStory.Detail;
using VemraUtil.Animation;

/// <summary>Searches the library by hashtag: the field, the results, and their details.</summary>
public sealed class HashtagViewController : UIBase
{
    [Runtime]
    public Action? OnBack,
        OnSort,
        OnTop;

    /// <summary>The card, the story's index, how far the details are scrolled, and the text searched for.</summary>
    [Runtime]
    public Action<CardData, int, float, string>? OnSelectStory;

    /// <summary>The card whose details were opened; null when they have been closed.</summary>
    [Runtime]
    public Action<CardData?>? DidSelectDetail;
    public required AnimationInOut AnmInOut;
    public required TextInput inputField;
    public required Text textSearchNum;
    public required HashtagResultViewController resultVC;
    public required DetailViewController detailVC;

    readonly CardOrder order = new();
    HeaderViewController? header;
    bool bViewDetail;
    string lastTag = "";

    public void Prepare(Camera? cameraShare, StillManager stillManager)
    {
        detailVC.CameraShare = cameraShare;
        detailVC.StillManager = stillManager;
        detailVC.OnTop = () => OnTop?.Invoke();
        detailVC.OnHashtag = OnHashtag;
        detailVC.OnMore = (card, index) => OnSelectStory?.Invoke(card, index, detailVC.scrollRect.VerticalPosition, lastTag);
        resultVC.OnSelect = card => OnSelectCard(card, false, 1);
        resultVC.OnTop = () => OnTop?.Invoke();
        resultVC.OnSort = () => OnSort?.Invoke();
        inputField.EndEdit.Add(Search);
    }

    /// <param name="card">Its details are opened at once, scrolled to <paramref name="position"/>.</param>
    public void Init(string tag, HeaderViewController header, CardData? card, float position)
    {
        this.header = header;
        header.SetDetail(Back);
        detailVC.Node.Active = false;
        resultVC.SetCovered(false, true);
        OnHashtag(tag);
        if (card != null)
            OnSelectCard(card, true, position);
    }

    public void Leave()
    {
        bViewDetail = false;
        BackButtonManager.DelItemBackAction(CloseDetail);
        Node.Active = false;
    }

    void Back() => OnBack?.Invoke();

    void Search(string text)
    {
        // East Asian keyboards write the sign and the blank full-width.
        text = text.Trim().Replace('＃', '#');
        if (text != lastTag)
            OnHashtag(text);
    }

    void OnHashtag(string tag)
    {
        lastTag = tag;
        inputField.Value = tag;
        ChangeSort();
        CloseDetail();
    }

    public void ChangeSort()
    {
        order.SetOrder(CardStoryData.All(), 0, lastTag);
        resultVC.Init(order);
        textSearchNum.Value = LocalizeManager.Format("CARDSTORY_SEARCH_RESULT", resultVC.CardCount);
    }

    void OnSelectCard(CardData card, bool bImmediate, float position)
    {
        if (bViewDetail)
            return;
        bViewDetail = true;
        detailVC.Node.Active = true;
        detailVC.SetItems(CardOrder.Filter(CardStoryData.All(), lastTag, CardOrder.CurrentFilterType), card, 0, position);
        resultVC.SetCovered(true, bImmediate);
        StartRoutine(detailVC.Open(bImmediate, card, resultVC.TileOf(card)));
        header?.SetDetail(CloseDetail);
        BackButtonManager.SetBackAction(CloseDetail);
        DidSelectDetail?.Invoke(card);
    }

    /// <summary>For the header's button, the back key and a new search alike.</summary>
    void CloseDetail()
    {
        if (!bViewDetail)
            return;
        bViewDetail = false;
        BackButtonManager.DelItemBackAction(CloseDetail);
        header?.SetDetail(Back);
        DidSelectDetail?.Invoke(null);
        resultVC.UpdateList();
        resultVC.SetCovered(false, false);
        StartRoutine(HideDetail());
    }

    IEnumerator HideDetail()
    {
        yield return detailVC.Close();
        detailVC.Node.Active = false;
    }
}
