namespace KITRA.SceneContacts;

using KITRA.Common.Loading;
using KITRA.SceneHome;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;
using SceneBattle = KITRA.SceneBattle.SceneBattle;
using SceneQuest = KITRA.SceneQuest.SceneQuest;

/// <summary>What the card app remembers while a duel or a story has taken its place.</summary>
public sealed class RestoreSceneStateContacts : RestoreSceneStateBase
{
    public ContactsUI.PreContactsUI screenId;
    public int tab_id,
        card_id;
    public bool isChara,
        isGoNode,
        isGoLevelLimitExceedModal;
}

/// <summary>
/// The card app: the collection, a card's details and its growth tree. In the game a fragment is called a scrap, a sin a temper.
/// </summary>
public sealed partial class SceneContacts : AppSceneBase
{
    public required ContactsUI contactsUI;
    public required ContactsHeaderViewController headerUI;
    public required ContactsModalUI modalUI;

    /// <summary>Hidden while another app lies over this one.</summary>
    public List<Node> roots = [];
    Action? returnActionTree,
        closeActionTree;

    /// <summary>The card whose details open with the app next time; 0 for none.</summary>
    public static int FirstCardId { get; set; }
    public override SceneId SceneID => SceneId.SceneContacts;
    public override string LocalizeLabel => contactsUI.LocalizeLabel;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();
    public override RestoreSceneStateBase RestoreState =>
        new RestoreSceneStateContacts
        {
            screenId = contactsUI.Current,
            tab_id = contactsUI.tab_id,
            card_id = GetCardId(),
            isChara = GetIsChara(),
            isGoNode = EnhanceTreeOption.isGoNode,
            isGoLevelLimitExceedModal = EnhanceTreeOption.IsGoLevelLimitExceedModal,
        };

    public static void ResetOption()
    {
        FirstCardId = 0;
        option.SelectCardPartsItemId = 0;
        EnhanceTreeOption.Reset();
    }

    public int GetCardId() => contactsUI.card_id;

    public bool GetIsChara() => contactsUI.isChara;

    public override IEnumerator Prepare()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CONTAST_API"));
        Initialize();
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CONTAST_UI"));
        if (EnhanceTreeOption.isFirstEnhanceTree)
        {
            returnActionTree = EnhanceTreeOption.ReturnAction;
            closeActionTree = EnhanceTreeOption.HomeAction;
            EnhanceTreeOption.StartAction?.Invoke();
            EnhanceTreeOption.SetAction(null, null, null);
            yield return OpenOnTree(EnhanceTreeOption.isCanBackInfo);
        }
        else
        {
            ForgetDialogsToReopen();
            if (AnyCard.Owned(FirstCardId) is { } card)
                contactsUI.CardInfoView(card, noListAnim: true);
            else
                contactsUI.CardListView();
        }
        FirstCardId = 0;
        LoadingManager.AddProgressCount();
    }

    public override IEnumerator Restore(RestoreSceneStateBase? saved)
    {
        var state = saved as RestoreSceneStateContacts ?? new();
        EnhanceTreeOption.isGoNode = state.isGoNode;
        EnhanceTreeOption.IsGoLevelLimitExceedModal = state.isGoLevelLimitExceedModal;
        Initialize();
        yield return ContactsApiManager.CardGet(isLoadingView: false);
        if (AnyCard.Owned(state.card_id) is not { } card)
            contactsUI.CardListView(state.tab_id);
        else if (state.screenId == ContactsUI.PreContactsUI.CardInfo)
            contactsUI.CardInfoView(card, noListAnim: true);
        else
        {
            EnhanceTreeOption.cardData.SetData(card.Data);
            yield return OpenOnTree(canBackInfo: true);
        }
    }

    public override IEnumerator AfterPrepare()
    {
        if (!modalUI.isActive)
            Launcher.Enable = true;
        yield break;
    }

    public override IEnumerator Interrput()
    {
        modalUI.ModalInterrput();
        foreach (var root in roots)
            root.Active = false;
        yield break;
    }

    public override IEnumerator Resume()
    {
        TargetAccessManager.Send(SceneType.Address, 0);
        foreach (var root in roots)
            root.Active = true;
        modalUI.ModalResume();
        headerUI.ResetBackBtn();
        contactsUI.Reload();
        yield break;
    }

    public override void SetReturnHome() => ReturnHome();

    public override void SetReturnPrevApp() => ReturnApp();

    public void ReturnHome()
    {
        if (IsReturnHome || IsReturnPrevApp)
            return;
        SceneBattle.Option.isBackBtnQuest = false;
        IsReturnHome = true;
        closeActionTree?.Invoke();
    }

    public void ReturnApp()
    {
        if (IsReturnHome || IsReturnPrevApp)
            return;
        if (SceneBattle.Option.IsFrontBackToQuest)
        {
            SceneBattle.Option.isBackBtnQuest = false;
            SceneManager.StartCoroutineByInstance(SceneQuest.Option.LoadSceneQuest());
        }
        else
            IsReturnPrevApp = true;
        returnActionTree?.Invoke();
    }

    void Initialize()
    {
        headerUI.Init(ReturnHome, ReturnApp);
        modalUI.Init(headerUI);
        contactsUI.Init(headerUI, modalUI, ReturnHome);
        Launcher.Enable = true;
        TargetAccessManager.Send(SceneType.Address, 0);
    }

    IEnumerator OpenOnTree(bool canBackInfo)
    {
        EnhanceTreeOption.isFirstEnhanceTree = false;
        EnhanceTreeOption.isCanBackInfo = false;
        if (canBackInfo)
            contactsUI.CanBackInfoSetting();
        yield return contactsUI.EnhanceTreeViewProc(isLoadingView: false, preModal: false);
        if (contactsUI.Current != ContactsUI.PreContactsUI.EnhanceTree)
            contactsUI.CardListView();
    }

    static void ForgetDialogsToReopen()
    {
        EnhanceTreeOption.isGoNode = false;
        ContactsModalUI.MarkLevelLimitExceed(false);
    }
}
