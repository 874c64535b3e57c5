namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI.TeamEdit;

/// <summary>Slides between the list, a card's details and its tree. Its node stays active while the app is covered.</summary>
public sealed class ContactsUI : UIBase
{
    public enum PreContactsUI
    {
        None,
        CardList,
        CardInfo,
        EnhanceTree,

        /// <summary>The app opens on a tree, with that card's details behind it.</summary>
        BackAnother,
    }

    const float LongestPictureWait = .4f;

    public required CardListUI cardList;
    public required CardInfoUI cardInfo;
    public required EnhanceTreeUI enhanceTree;

    ContactsHeaderViewController headerUI = null!;
    ContactsModalUI modalUI = null!;
    Action? goHome,
        backAction;
    UIBase? shown;
    bool isTreeload;

    /// <summary>The card's dialog from which the tree was opened, over team editing; it waits until the player is back.</summary>
    Node? cardDialog;

    public PreContactsUI Current { get; private set; }
    public string LocalizeLabel =>
        Current switch
        {
            PreContactsUI.CardInfo => "CONTACTS_CARD_INFO_TITLE",
            PreContactsUI.EnhanceTree or PreContactsUI.BackAnother => "CONTACTS_TREE_TITLE",
            _ => "CONTACTS_SCENE_NAME",
        };
    public int card_id =>
        Current switch
        {
            PreContactsUI.EnhanceTree => enhanceTree.cardId,
            PreContactsUI.CardInfo => cardInfo.cardId,
            _ => 0,
        };
    public int tab_id => Current == PreContactsUI.CardList ? cardList.viewType : 0;
    public bool isChara => AnyCard.Owned(card_id)?.IsChara ?? true;

    /// <summary>Waits a moment for a card picture, so that it does not pop in; a slow download keeps its placeholder.</summary>
    public static IEnumerator LoadWait()
    {
        for (var waited = 0f; waited < LongestPictureWait && (CardLUI.isloading || CardLoader.isloading); waited += Clock.Delta)
            yield return null;
    }

    public void Init(ContactsHeaderViewController header, ContactsModalUI modal, Action goHome)
    {
        headerUI = header;
        modalUI = modal;
        this.goHome = goHome;
        enhanceTree.onCardChanged = () =>
        {
            if (Current == PreContactsUI.CardInfo)
                cardInfo.Reload();
        };
    }

    /// <summary>With an item id, the dialog of those scraps opens over it.</summary>
    public void CardListView(int viewType = 0, int scrapsItemId = 0) => StartRoutine(ListProc(viewType, scrapsItemId));

    public void CardListViewForBack()
    {
        ContactsApiManager.CardGetTreeCancel();
        CardListView(isChara ? CardListUI.CharaTab : CardListUI.MemoryTab);
    }

    public void CardInfoView(AnyCard card, bool noListAnim)
    {
        cardInfo.Init(card, this, modalUI, cardList.ChnageCardId);
        StartRoutine(Change(cardInfo, PreContactsUI.CardInfo, CardListViewForBack, noListAnim ? Restore : null));
    }

    public void CardInfoViewFromTree()
    {
        cardInfo.Reload();
        StartRoutine(Change(cardInfo, PreContactsUI.CardInfo, CardListViewForBack));
    }

    /// <summary>Back to the list, and to the dialogs from which the tree was opened.</summary>
    public void CardListViewFromTree()
    {
        cardList.ReloadList();
        StartRoutine(Change(cardList, PreContactsUI.CardList, null, () =>
            {
                ShowDialogs(true);
                TeamEditControlUI.Instance?.ReloadImage();
            }));
    }

    public void EnhanceTreeView(TreeGoal goal) => StartRoutine(EnhanceTreeViewProc(goal, isLoadingView: true));

    /// <summary>Opens a tree from a card's dialog over team editing; both come back with the collection.</summary>
    public void EnhanceTreeViewByModal(TreeGoal goal, Node dialog)
    {
        cardDialog = dialog;
        EnhanceTreeView(goal);
    }

    /// <summary>The app opens on a tree: back leads to that card's details.</summary>
    public void PutInfoBehind(AnyCard card)
    {
        Current = PreContactsUI.BackAnother;
        cardInfo.Init(card, this, modalUI, cardList.ChnageCardId, asksForTree: false);
    }

    void ShowDialogs(bool areShown)
    {
        if (cardDialog == null)
            return;
        SetActive(cardDialog, areShown);
        TeamEditControlUI.Instance?.ShowDialog(areShown);
        if (areShown)
            cardDialog = null;
    }

    /// <summary>The screen stays if there is no tree to show.</summary>
    public IEnumerator EnhanceTreeViewProc(TreeGoal goal, bool isLoadingView)
    {
        if (isTreeload)
            yield break;
        isTreeload = true;
        using var hold = new Hold(Off.Input);
        try
        {
            var fetch = CardTrees.Fetch(goal.CardId, isLoadingView);
            yield return fetch;
            if (fetch.Result<CardTree>() is not { } tree)
            {
                cardDialog = null;
                yield break;
            }
            ShowDialogs(false);
            enhanceTree.SetHeaderActiveAction(headerUI.SetActive);
            enhanceTree.Init(tree, EnhanceTreeCsvManager.enhanceTreePosData, modalUI, goal);
            Action? back = Current switch
            {
                PreContactsUI.None => null,
                PreContactsUI.CardList => CardListViewFromTree,
                _ => CardInfoViewFromTree,
            };
            yield return Change(enhanceTree, PreContactsUI.EnhanceTree, back, enhanceTree.Arrive);
        }
        finally
        {
            isTreeload = false;
        }
    }

    /// <summary>Another app has gone, and may have changed any card.</summary>
    public void Reload()
    {
        if (Current == PreContactsUI.CardInfo)
        {
            cardInfo.Reload();
            Restore();
        }
        else if (Current == PreContactsUI.EnhanceTree)
            enhanceTree.Reload();
        if (cardList.IsInitialized)
            cardList.ReloadList();
    }

    /// <summary>The details have only the level cap's dialog to bring back.</summary>
    public void Restore()
    {
        if (modalUI.TakeLeft() is { IsLevelCap: true })
            cardInfo.Restore();
    }

    IEnumerator ListProc(int viewType, int scrapsItemId)
    {
        var isFirst = !cardList.IsInitialized;
        cardList.Node.Active = true;
        if (isFirst)
            cardList.Init(this, modalUI, goHome, viewType, scrapsItemId);
        else
            cardList.ReloadList();
        // The player may have leafed on from the card that was tapped.
        cardList.ScrollTo(card_id);
        yield return Change(cardList, PreContactsUI.CardList, null);
        if (isFirst)
            yield return cardList.Greet();
    }

    /// <summary>Without a way back, the screen is the app's first and back leaves the app.</summary>
    IEnumerator Change(UIBase next, PreContactsUI screen, Action? back, Action? arrived = null)
    {
        var isDeeper = shown == null || Current < screen;
        var leaving = shown;
        shown = next;
        Current = screen;
        SetBack(back);
        using (new Hold(Off.Input))
            yield return Come(next, leaving, isDeeper);
        arrived?.Invoke();
    }

    IEnumerator Come(UIBase next, UIBase? leaving, bool isDeeper)
    {
        try
        {
            next.Node.Active = true;
            next.Node.Need<Group>().Alpha = 0;
            yield return LoadWait();
            headerUI.SetTitle(LocalizeLabel);
            yield return WaitAnim(leaving, next, isDeeper);
        }
        finally
        {
            // An app that comes over this one stops the clips half way.
            if (next.Exists())
            {
                next.Node.Need<Group>().Alpha = 1;
                next.Node.Shift = default;
            }
            SetActive(leaving, false);
        }
    }

    static IEnumerator WaitAnim(UIBase? leaving, UIBase next, bool isDeeper)
    {
        leaving?.Get<ClipPlayer>()!.Play(isDeeper ? "Win_Slide01_Out" : "Win_Slide02_Out");
        yield return next.Get<ClipPlayer>()!.Play(isDeeper ? "Win_Slide02_In" : "Win_Slide01_In");
    }

    void SetBack(Action? back)
    {
        backAction = back;
        BackButtonManager.DelItemBackAction(GoBack);
        if (back == null)
            headerUI.PlayReturnTop();
        else
        {
            headerUI.GoNext(() => backAction?.Invoke());
            BackButtonManager.SetBackAction(GoBack);
        }
    }

    void GoBack() => backAction?.Invoke();
}
