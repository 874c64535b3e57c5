namespace KITRA.SceneHome;

using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneCardStory.Data;
using KITRA.SceneHome.App;
using KITRA.SceneHome.Sequence;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneLoginBonus;
using KITRA.SceneQuest;
using VemraUtil.Scene;

// What home asks the server on every arrival, and when a day or an event turns.
public sealed partial class SceneHome
{
    const int BadgeWorkers = 5;

    /// <summary>Between two looks at the programme, so that a refusal is not followed by a flood of requests.</summary>
    const float ProgrammeSeconds = 30;

    static readonly Stack<BadgeApi> badgeApis = [];
    static Routine? CallApiBadgeUpdates;
    static Routine[]? CallApiBadgeUpdatesLoops;
    static InfoGetLoginBonusList.ResponseData? responseLoginBonus;

    /// <summary>The start popups are over, so data that was fetched in the background may be applied.</summary>
    public static bool EnableIconCheck { get; set; }

    /// <summary>The sales that are offered on arrival.</summary>
    public static Sale.List[]? currentSaleList { get; private set; }

    /// <summary>The event icons from which the grid was last built.</summary>
    public static List<EventIconManager.EventIconData> PrevIcons { get; set; } = [];

    /// <summary>Sales that were shown on this visit.</summary>
    public static List<int> PopedSaleIds { get; } = [];

    /// <summary>Sales that wait behind their icon until the next start.</summary>
    public static HashSet<int> PutOffSaleIds { get; } = [];

    /// <summary>The last login bonus answer; reading it takes it.</summary>
    public static InfoGetLoginBonusList.ResponseData? ResponseLoginBonus
    {
        get
        {
            var answer = responseLoginBonus;
            responseLoginBonus = null;
            return answer;
        }
    }

    /// <summary>Reached without the title, home has nobody to ask.</summary>
    static bool IsLoggedIn => NetworkManager.PlayerId != 0;

    /// <summary>A request whose answer changes a badge: either a call or a routine.</summary>
    sealed record BadgeApi(Base? api, IEnumerator? routine, Action? onFinished);

    public static IEnumerator CallGetHomeDataApi()
    {
        yield return new InfoGetHomeData().Send(false);
    }

    /// <summary>Waits for the home data only when the cached one will not do; otherwise it is applied later.</summary>
    public static IEnumerator CallApiByStartHome(bool bLoginBonus)
    {
        if (!IsLoggedIn)
        {
            bLeaveHome = false;
            yield break;
        }
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_GETHOMEDATA"));
        var bTitle = isOpenFromTitle || CustomDataManager.IsNeedSync() || ResponseCache.InfoGetHomeData == null;
        var homeData = SceneManager.StartCoroutineByInstance(CallHomeAPI(bTitle));
        StartBadgeUpdates(isOpenFromTitle, bTitle && !isOpenFromTitle);
        if (bTitle)
        {
            yield return homeData;
            CustomDataManager.UpdateCache();
        }
        LoadingManager.AddProgressCount();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_GETLOGINBONUSLIST"));
        if (bLoginBonus)
            yield return CallLoginBonus();
        LoadingManager.AddProgressCount();
        isOpenFromTitle = false;
    }

    /// <summary>Fetches the new programme in the background when a day or an event turns while the player is at home.</summary>
    static IEnumerator FollowProgramme()
    {
        while (true)
        {
            yield return Wait.Until(static () => CustomDataManager.IsNeedSync() && IsLoggedIn && TakesTaps);
            var homeData = SceneManager.StartCoroutineByInstance(CallHomeAPI(false));
            // The start popups, for which the icon check waits, are over.
            EnableIconCheck = true;
            StartBadgeUpdates(fromTitle: false, isNewDay: true);
            yield return homeData;
            CustomDataManager.UpdateCache();
            yield return Wait.Seconds(ProgrammeSeconds);
        }
    }

    public static IEnumerator CallLoginBonus()
    {
        if (IsLoggedIn)
            yield return SceneLoginBonus.RequestInfoGetLoginBonusList(
                false,
                answer => responseLoginBonus = answer,
                QueueType.Less
            );
    }

    static IEnumerator CallHomeAPI(bool bTitle)
    {
        // The running screen keeps the popups that it started with.
        SetNoCache(!bTitle);
        var homeData = new InfoGetHomeData().Send(QueueType.LessOnlyAsync);
        var gachaList = new GachaGetList().Send(QueueType.LessOnlyAsync);
        EnableIconCheck = false;
        bLeaveHome = false;
        try
        {
            yield return homeData;
            // Home and dress-up are empty without it, so a refusal is worth a second try.
            if (bTitle && ResponseCache.InfoGetHomeData == null)
                yield return CallGetHomeDataApi();
        }
        finally
        {
            SetNoCache(false);
        }
        global::KITRA.Shop.PurchaseInitializer.FollowSubscription();
        if (bTitle)
        {
            currentSaleList = ResponseCache.InfoGetHomeData?.sale.list;
            NoticeWidManager.Enable = true;
            NoticeWidManager.UpdateNotice();
        }
        SceneManager.StartCoroutineByInstance(UpdateSuggestionIcon());
        yield return gachaList;
        if (!bTitle)
            yield return CheckIcons();
    }

    static void SetNoCache(bool noCache)
    {
        PopupDataManager.IsNoCache = noCache;
        UserBirthdayEventDataManager.IsNoCache = noCache;
        PromotionTalkManager.IsNoCache = noCache;
    }

    static IEnumerator UpdateSuggestionIcon()
    {
        yield return Wait.Until(static () => HomeSystem.IsExistInstance || !instance.Exists());
        if (HomeSystem.IsExistInstance)
            HomeSystem.UpdateSuggestionIcon();
    }

    /// <summary>Applies the data fetched in the background once the start popups are over, and rebuilds an outdated grid.</summary>
    static IEnumerator CheckIcons()
    {
        // Wait for a call to end: the dialog would cover it, and running MAIN again would cut it off.
        yield return Wait.Until(static () =>
            EnableIconCheck && !AppSceneManager.IsBusy && !HomeSystem.IsGreetingOrCalling || bLeaveHome
        );
        if (!bLeaveHome)
        {
            NoticeWidManager.Enable = !HomeSystem.ViewEventList && !HomeSystem.ViewEventTopView && !ModalAnniversary.IsOpen;
            ApplyHomeData();
        }
        NoticeWidManager.UpdateNotice();
        // Let the player finish with a dialog, the shade or the event list before the grid changes.
        yield return Wait.While(static () => IsCovered && !bLeaveHome);
        if (!AppMenuManager.IsFinishedQuestTutorial() || !IsFinishedReleaseChapterTutorial() || bLeaveHome)
            yield break;
        if (IsSameIcon(PrevIcons, AppMenuManager.GetActiveEventIcons(false)))
            yield break;

        var dialog = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Get("HOME_UPDATEICON_TEXT"),
            LocalizeManager.Get("HOME_UPDATEICON_OK"),
            null
        );
        yield return Wait.While(() => dialog.Exists() && !bLeaveHome);
        if (bLeaveHome)
        {
            // It must not lie over a duel, and the next arrival at home puts the icons in order anyway.
            if (dialog.Exists())
                yield return dialog.Finish();
            yield break;
        }
        yield return LoadingManager.SetScreenCaptureLoading(false);
        yield return AppMenuManager.CreateAppMenus();
        AppMenuManager.UpdateView(0);
        LoadingManager.SetSimpleLoading(false);
        if (!instance.Exists() || bLeaveHome)
            yield break;
        instance.seqMng.Execute((int)SequenceType.MAIN, null);
    }

    static void ApplyHomeData()
    {
        if (ResponseCache.InfoGetHomeData is not { } home)
            return;
        PopupDataManager.Set(home.popup);
        UserBirthdayEventDataManager.Set(home.event_birth_day);
        PromotionTalkManager.Set(home.promotion_talk);
        currentSaleList = home.sale.list;
        foreach (var sale in currentSaleList ?? [])
            if (PopedSaleIds.Contains(sale.sale_id))
                sale.is_popup = 0;
        PopedSaleIds.Clear();
    }

    public static bool IsSameIcon(List<EventIconManager.EventIconData> prev, List<EventIconManager.EventIconData> now)
    {
        if (prev.Count != now.Count || !prev.All(old => now.Find(icon => icon.EventID == old.EventID)?.SortNo == old.SortNo))
            return false;
        return !HasPassed(ServerSettingType.WeekQuestRelease)
            || SaveData.Instance.layoutMng.LayoutRights.Exists(icon => icon.appType == HomeIcon.Weekquest);
    }

    static void StartBadgeUpdates(bool fromTitle, bool isNewDay)
    {
        StopCallApiBadgeUpdates();
        CallApiBadgeUpdates = SceneManager.StartCoroutineByInstance(CallBadgeNumInfosApi(fromTitle, isNewDay));
    }

    public static void StopCallApiBadgeUpdates()
    {
        CallApiBadgeUpdates?.Stop();
        foreach (var worker in CallApiBadgeUpdatesLoops ?? [])
            worker.Stop();
        CallApiBadgeUpdates = null;
        CallApiBadgeUpdatesLoops = null;
    }

    /// <param name="isNewDay">The game was left open into another day, whose offers the title has not fetched.</param>
    static IEnumerator CallBadgeNumInfosApi(bool from_title_flg, bool isNewDay)
    {
        static Action Refresh(HomeIcon app) => () => HomeSystem.UpdateAppIconBadge(app);

        badgeApis.Clear();
        if (from_title_flg)
        {
            badgeApis.Push(new(new EventGetRevivalList(), null, Refresh(HomeIcon.Revazizivaz)));
            badgeApis.Push(new(new InfoGetJobList(), null, Refresh(HomeIcon.Jobs)));
        }
        else
            HomeSystem.UpdateAppIconBadge(HomeIcon.Jobs);
        HomeSystem.UpdateAppIconBadge(HomeIcon.Zevevida);
        if (isNewDay)
            badgeApis.Push(new(null, ApiManager.QuestGetChapter(true, QueueType.LessOnlyAsync), Refresh(HomeIcon.Quest)));
        badgeApis.Push(new(new CharacterGetPhone(), null, Refresh(HomeIcon.Phone)));
        badgeApis.Push(new(new CharacterGetChat(), null, Refresh(HomeIcon.Chat)));
        badgeApis.Push(new(new InfoGetMissionTabList(), null, null));
        badgeApis.Push(new(new InfoGetMissionList(), null, Refresh(HomeIcon.Todo)));
        badgeApis.Push(
            new(null, CardStoryData.RequestCharacterGetCardStory(QueueType.LessOnlyAsync), Refresh(HomeIcon.Cardstory))
        );

        var workers = new Routine[BadgeWorkers];
        for (var i = 0; i < workers.Length; i++)
            workers[i] = SceneManager.StartCoroutineByInstance(BadgeApiLoop());
        CallApiBadgeUpdatesLoops = workers;
        foreach (var worker in workers)
            yield return worker;
        HomeSystem.UpdateAppIconBadge(0);
        MenuIconBase.IsEnableAutoUpdatePlayable = true;
    }

    static IEnumerator BadgeApiLoop()
    {
        while (badgeApis.TryPop(out var request))
        {
            if (request.api != null)
                yield return request.api.Send(QueueType.LessOnlyAsync);
            else if (request.routine != null)
                yield return request.routine;
            request.onFinished?.Invoke();
        }
    }

    /// <summary>The badge requests are over, so icons may refresh themselves.</summary>
    internal static bool AreBadgesFetched => CallApiBadgeUpdates is { IsRunning: false };
}
