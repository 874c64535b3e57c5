namespace KITRA.SceneContacts;

using KITRA.Common;
using KITRA.Common.Card;

/// <summary>The details screen: two pages that take turns as the player swipes through the list.</summary>
public sealed class CardInfoUI : UIBase
{
    public required CardInfoSubUI cardInfo_01,
        cardInfo_02;
    public required Button L_btn,
        R_btn;
    public required UIEventTrigger eventTrigger;

    /// <summary>Keeps taps from the pages while they slide.</summary>
    public required Node filter;
    ContactsUI contactsUI = null!;
    ContactsModalUI modalUI = null!;
    Func<int, bool, bool, int> changeCardFunc = null!;
    bool isViewFront = true,
        bChecked;

    public int cardId { get; private set; }
    public bool isChara { get; private set; }
    Routine? slide;

    CardInfoSubUI Page => isViewFront ? cardInfo_01 : cardInfo_02;

    /// <summary>The function gives the neighbour of a card: its id, whether it is a character card, and whether the next is meant.</summary>
    public void Init(
        AnyCard card,
        ContactsUI contacts,
        ContactsModalUI modal,
        Func<int, bool, bool, int> changeCardFunc,
        bool asksForTree = true
    )
    {
        contactsUI = contacts;
        modalUI = modal;
        this.changeCardFunc = changeCardFunc;
        SetButtonListener(L_btn, BackCard);
        SetButtonListener(R_btn, NextCard);
        eventTrigger.onBeginDrag = _ => bChecked = false;
        eventTrigger.onDrag = OnDrag;
        SetData(card, asksForTree);
    }

    public void Reload() => Page.Reload();

    public void Restore() => Page.levelButtons.ReopenLevelLimitExceed();

    protected override void OnDestroy()
    {
        ReleasePictures();
        base.OnDestroy();
    }

    /// <summary>Unloads the card's bundle, which would keep the large picture in memory. Pictures still shown stay usable.</summary>
    void ReleasePictures()
    {
        if (CardFace.Find(cardId) is not { IsKnown: true } left)
            return;
        AssetBundles.Manager.UnloadAsset(AssetBundle.Utility.GetCardAssetBundleName(left.Code), false);
        Assets.ReleaseUnreferenced();
    }

    void SetData(AnyCard card, bool asksForTree = true)
    {
        if (card.CardId != cardId)
            ReleasePictures();
        cardId = card.CardId;
        isChara = card.IsChara;
        card.MarkSeen();
        Page.Init(card, contactsUI, modalUI, eventTrigger);
        if (!asksForTree)
            return;
        // Asked for now, so that the tree is there by the time the player opens it.
        ContactsApiManager.CardGetTreeCancel();
        contactsUI.StartRoutine(ContactsApiManager.CardGetTree(cardId, isLoadingView: false));
    }

    void OnDrag(PointerEvent drag)
    {
        var direction = SwipeScrollRect.SwipeProc(drag);
        if (bChecked || direction == SwipeScrollRect.SwipeDir.None)
            return;
        bChecked = true;
        Turn(isNext: direction == SwipeScrollRect.SwipeDir.Left);
    }

    void BackCard() => Turn(isNext: false);

    void NextCard() => Turn(isNext: true);

    void Turn(bool isNext)
    {
        if (AnyCard.Owned(changeCardFunc(cardId, isChara, isNext)) is not { } card)
            return;
        // A quick tap cuts the slide short.
        slide?.Stop();
        SePlayer.PlaySE(SeId.Select, false);
        var leaving = Page;
        isViewFront = !isViewFront;
        SetData(card);
        slide = StartRoutine(Slide(leaving, Page, isNext));
    }

    IEnumerator Slide(CardInfoSubUI leaving, CardInfoSubUI coming, bool isNext)
    {
        filter.Active = true;
        SetActive(coming, true);
        try
        {
            leaving.Get<ClipPlayer>()!.Play(isNext ? "Swipe_C_L" : "Swipe_C_R");
            yield return coming.Get<ClipPlayer>()!.Play(isNext ? "Swipe_R_C" : "Swipe_L_C");
        }
        finally
        {
            // Leaving the screen stops the clips half way.
            coming.Node.Shift = default;
            coming.Get<Group>()?.Alpha = 1;
            SetActive(leaving, false);
            filter.Active = false;
        }
    }
}
