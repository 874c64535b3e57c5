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
    public bool isChara;
    public LeftDialog? leftDialog;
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
    TreeDetour? detour;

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
            leftDialog = modalUI.Left,
        };

    public int GetCardId() => contactsUI.card_id;

    public bool GetIsChara() => contactsUI.isChara;

    public override IEnumerator Prepare()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CONTAST_API"));
        Initialize();
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_CONTAST_UI"));
        var first = Opening as ContactsOpening;
        if (first?.Tree is { } goal)
        {
            detour = first.Detour;
            detour?.Begun();
            yield return OpenTree(goal);
        }
        else if (AnyCard.Owned(Opening.Id) is { } card)
            contactsUI.CardInfoView(card, noListAnim: true);
        else
            contactsUI.CardListView(scrapsItemId: first?.ScrapsItemId ?? 0);
        LoadingManager.AddProgressCount();
    }

    public override IEnumerator Restore(RestoreSceneStateBase? saved)
    {
        var state = saved as RestoreSceneStateContacts ?? new();
        Initialize();
        modalUI.Left = state.leftDialog;
        yield return ContactsApiManager.CardGet(isLoadingView: false);
        if (AnyCard.Owned(state.card_id) is not { } card)
            contactsUI.CardListView(state.tab_id);
        else if (state.screenId == ContactsUI.PreContactsUI.CardInfo)
            contactsUI.CardInfoView(card, noListAnim: true);
        else
        {
            contactsUI.PutInfoBehind(card);
            yield return OpenTree(new(card.CardId));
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
        detour?.Home();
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
        detour?.Back();
    }

    void Initialize()
    {
        headerUI.Init(ReturnHome, ReturnApp);
        modalUI.Init(headerUI);
        contactsUI.Init(headerUI, modalUI, ReturnHome);
        Launcher.Enable = true;
        TargetAccessManager.Send(SceneType.Address, 0);
    }

    /// <summary>The collection, if the tree cannot be shown.</summary>
    IEnumerator OpenTree(TreeGoal goal)
    {
        yield return contactsUI.EnhanceTreeViewProc(goal, isLoadingView: false);
        if (contactsUI.Current != ContactsUI.PreContactsUI.EnhanceTree)
            contactsUI.CardListView();
    }
}
