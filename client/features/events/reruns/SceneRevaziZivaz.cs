namespace KITRA.SceneRevaziZivaz;

using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Launcher;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneQuest.UI.Event;

/// <summary>The app in which past events are opened again.</summary>
public sealed class SceneRevaziZivaz : AppSceneBase
{
    /// <summary>What the app opens with.</summary>
    public sealed record Option : AppOpening
    {
        /// <summary>0 for all years.</summary>
        public int selectYear;
        public int selectEventId;
        public bool openEventTop;
    }

    public sealed class RestoreSceneStateRevaziZivaz(Option option) : RestoreSceneStateBase
    {
        public Option Option => option;
    }

    public required RevaziZivazUI revaziZivazUI;
    public required TitleBase title;
    public required HeaderCommon headerCommon;

    /// <summary>Where the app comes back after an event's opening story.</summary>
    public static Option option { get; private set; } = new();

    /// <summary>The event page that the player left for its map, to be opened again on the way back.</summary>
    public static Option? eventTopGoQuestOption { get; set; }

    /// <summary>The year that was listed last; 0 for all.</summary>
    public static int year { get; set; }

    public override string LocalizeLabel => "HOME_APP_REVAZIZIVAZ";
    public override SceneId SceneID => SceneId.SceneRevaziZivaz;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    public override RestoreSceneStateBase RestoreState =>
        new RestoreSceneStateRevaziZivaz(new() { selectEventId = revaziZivazUI.selectEventId, selectYear = year });

    public static void Reset()
    {
        option = new();
        eventTopGoQuestOption = null;
        year = 0;
    }

    public override IEnumerator Prepare() => Open(Opening as Option ?? option);

    public override IEnumerator Restore(RestoreSceneStateBase? state) =>
        Open(eventTopGoQuestOption ?? (state as RestoreSceneStateRevaziZivaz)?.Option ?? new());

    public override IEnumerator Intro()
    {
        revaziZivazUI.OfferTutorial();
        yield break;
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        EventTopModalSetting.SetActiveEventTopModal(false);
        yield break;
    }

    public override IEnumerator Interrput()
    {
        revaziZivazUI.Node.Active = false;
        yield break;
    }

    public override IEnumerator Resume()
    {
        revaziZivazUI.Node.Active = true;
        EventTopModalSetting.SetActiveEventTopModal(true);
        yield return revaziZivazUI.Reload();
    }

    IEnumerator Open(Option wanted)
    {
        Reset();
        title.SetTitle(LocalizeManager.Get(LocalizeLabel));
        title.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneID), SetReturnPrevApp, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.AP, true);
        headerCommon.SetHomeButton(ReturnHome, true, false);
        yield return RevaziZivazApiManager.RevivalList();
        Launcher.Enable = true;
        MarkAsSeen();
        yield return revaziZivazUI.Init(wanted.selectYear, wanted.selectEventId);
        if (!wanted.openEventTop || revaziZivazUI.selectEventId != wanted.selectEventId || !revaziZivazUI.HasFigures)
            yield break;
        // The event's page comes in over the picture of the screen before, not over this app.
        LoadingManager.SetSimpleLoading(false);
        yield return revaziZivazUI.GoEvent();
    }

    void MarkAsSeen()
    {
        var unseen = Rerun.Offered().FindAll(rerun => rerun.Entry.is_new == 0);
        unseen.ForEach(rerun => rerun.Entry.is_new = 1);
        if (unseen.Count > 0)
            StartRoutine(RevaziZivazApiManager.EventSelectRevival([.. unseen.Select(rerun => rerun.Id)]));
    }

    void ReturnHome()
    {
        SceneBattle.SceneBattle.Option.isBackBtnQuest = false;
        SetReturnHome();
    }
}
