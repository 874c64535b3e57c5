namespace KITRA.SceneHome;

using global::Common.Modal;
using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.SceneCardStory.Data;
using KITRA.SceneHome.App;
using KITRA.SceneHome.Sequence;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneLoginBonus;
using KITRA.SceneQuest;
using KITRA.Tutorial;
using VemraUtil.Scene;

// What home asks the server on every arrival, and when a day or an event turns.
public sealed partial class SceneHome
{
    const int BadgeWorkers = 5;

    /// <summary>Between two looks at the programme, so that a refusal is not followed by a flood of requests.</summary>
    const float ProgrammeSeconds = 30;

    InfoGetLoginBonusList.ResponseData? loginBonus;
    DateTime askedForLoginBonus = GameTimer.Now;
    Routine? badgeUpdates;
    bool isCheckingIcons;

    /// <summary>Reached without the title, home has nobody to ask.</summary>
    static bool IsLoggedIn => NetworkManager.PlayerId != 0;

    /// <summary>A request whose answer changes a badge: either a call or a routine.</summary>
    sealed record BadgeApi(Base? api, IEnumerator? routine, Action? onFinished);

    public static IEnumerator CallGetHomeDataApi()
    {
        yield return new InfoGetHomeData().Send(false);
    }

    /// <summary>Waits for the home data only when the cached one will not do; otherwise it is applied later.</summary>
    public IEnumerator CallApiByStartHome(bool bLoginBonus)
    {
        if (!IsLoggedIn)
            yield break;
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_GETHOMEDATA"));
        var bTitle = Arrival.IsFromTitle || CustomDataManager.IsNeedSync() || ResponseCache.InfoGetHomeData == null;
        var homeData = SceneManager.StartCoroutineByInstance(CallHomeAPI(bTitle));
        StartBadgeUpdates(Arrival.IsFromTitle, bTitle && !Arrival.IsFromTitle);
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
    }

    /// <summary>Fetches the new programme in the background when a day or an event turns while the player is at home.</summary>
    IEnumerator FollowProgramme()
    {
        while (true)
        {
            yield return Wait.Until(static () => CustomDataManager.IsNeedSync() && IsLoggedIn && TakesTaps);
            var homeData = SceneManager.StartCoroutineByInstance(CallHomeAPI(false));
            StartBadgeUpdates(fromTitle: false, isNewDay: true);
            yield return homeData;
            CustomDataManager.UpdateCache();
            yield return Wait.Seconds(ProgrammeSeconds);
        }
    }

    public IEnumerator CallLoginBonus()
    {
        askedForLoginBonus = GameTimer.Now;
        if (IsLoggedIn)
            yield return SceneLoginBonus.RequestInfoGetLoginBonusList(false, answer => loginBonus = answer, QueueType.Less);
    }

    /// <summary>Hands over what the server granted, once.</summary>
    public IEnumerator PlayLoginBonus()
    {
        var granted = loginBonus;
        loginBonus = null;
        return SceneLoginBonus.PlayLoginBonus(granted);
    }

    IEnumerator CallHomeAPI(bool bTitle)
    {
        // The running screen keeps the popups that it started with.
        SetNoCache(!bTitle);
        var homeData = new InfoGetHomeData().Send(QueueType.LessOnlyAsync);
        var gachaList = new GachaGetList().Send(QueueType.LessOnlyAsync);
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
            Offers.Sales = ResponseCache.InfoGetHomeData?.sale.list ?? [];
            NoticeWidManager.Enable = true;
            NoticeWidManager.UpdateNotice();
        }
        SceneManager.StartCoroutineByInstance(UpdateSuggestionIcon());
        yield return gachaList;
        if (!bTitle)
            yield return CheckIconsInTurn();
    }

    static void SetNoCache(bool noCache)
    {
        PopupDataManager.IsNoCache = noCache;
        UserBirthdayEventDataManager.IsNoCache = noCache;
        PromotionTalkManager.IsNoCache = noCache;
    }

    IEnumerator UpdateSuggestionIcon()
    {
        yield return Wait.Until(() => HomeSystem.IsExistInstance || !this.Exists());
        if (HomeSystem.IsExistInstance)
            HomeSystem.UpdateSuggestionIcon();
    }

    /// <summary>Two answers may come at once, as on a new day: the second finds the icons in order, and cuts nothing off.</summary>
    IEnumerator CheckIconsInTurn()
    {
        yield return Wait.While(() => isCheckingIcons);
        isCheckingIcons = true;
        try
        {
            yield return CheckIcons();
        }
        finally
        {
            isCheckingIcons = false;
        }
    }

    /// <summary>Applies the data fetched in the background once the start popups are over, and rebuilds an outdated grid.</summary>
    IEnumerator CheckIcons()
    {
        // Wait for a call to end: the dialog would cover it, and running MAIN again would cut it off.
        yield return Wait.Until(() =>
            IsLeft
            || seqMng.CurrentSeqObj is MainSequence { HasOfferedAll: true }
                && !AppSceneManager.IsBusy
                && !HomeSystem.IsGreetingOrCalling
        );
        if (!IsLeft)
        {
            NoticeWidManager.Enable = !HomeSystem.ViewEventList && !HomeSystem.ViewEventTopView && !ModalAnniversary.IsOpen;
            ApplyHomeData();
        }
        NoticeWidManager.UpdateNotice();
        // Let the player finish with a dialog, the shade or the event list before the grid changes.
        yield return Wait.While(() => IsCovered && !IsLeft);
        if (!IsLeft && IsOutdated)
            yield return Renew();
    }

    /// <summary>A new day has presents, also if its icons are those of the day before.</summary>
    bool IsOutdated =>
        TutorialManager.IsQuestFinished
        && IsFinishedReleaseChapterTutorial()
        && (
            GameDay.HasTurnedSince(askedForLoginBonus)
            || !IsSameIcon(AppMenuManager.EventIcons, AppMenuManager.GetActiveEventIcons(false))
        );

    /// <summary>Tells the player, and then shows what a new day or event brings, as on arrival.</summary>
    IEnumerator Renew()
    {
        // Home stays dark until the loading overlay has its picture.
        using var series = new DialogSeries();
        var dialog = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Get("HOME_UPDATEICON_TEXT"),
            LocalizeManager.Get("HOME_UPDATEICON_OK"),
            null
        );
        yield return Wait.While(() => dialog.Exists() && !IsLeft);
        if (IsLeft)
        {
            // It must not lie over a duel, and the next arrival at home puts the icons in order anyway.
            if (dialog.Exists())
                yield return dialog.Finish();
            yield break;
        }
        yield return LoadingManager.SetScreenCaptureLoading(false);
        series.Dispose();
        // A new day's presents come before its offers.
        yield return CallLoginBonus();
        yield return AppMenuManager.CreateAppMenus();
        AppMenuManager.UpdateView(0);
        LoadingManager.SetSimpleLoading(false);
        if (!IsLeft)
            seqMng.Execute((int)SequenceType.MAIN, null);
    }

    static void ApplyHomeData()
    {
        if (ResponseCache.InfoGetHomeData is not { } home)
            return;
        PopupDataManager.Set(home.popup);
        UserBirthdayEventDataManager.Set(home.event_birth_day);
        PromotionTalkManager.Set(home.promotion_talk);
        Offers.Sales = home.sale.list ?? [];
    }

    public static bool IsSameIcon(List<EventIconManager.EventIconData> prev, List<EventIconManager.EventIconData> now)
    {
        if (prev.Count != now.Count || !prev.All(old => now.Find(icon => icon.EventID == old.EventID)?.SortNo == old.SortNo))
            return false;
        return !HasPassed(ServerSettingType.WeekQuestRelease)
            || SaveData.Instance.layoutMng.LayoutRights.Exists(icon => icon.appType == HomeIcon.Weekquest);
    }

    void StartBadgeUpdates(bool fromTitle, bool isNewDay)
    {
        badgeUpdates?.Stop();
        badgeUpdates = SceneManager.StartCoroutineByInstance(CallBadgeNumInfosApi(fromTitle, isNewDay));
    }

    /// <param name="isNewDay">The game was left open into another day, whose offers the title has not fetched.</param>
    static IEnumerator CallBadgeNumInfosApi(bool from_title_flg, bool isNewDay)
    {
        static Action Refresh(HomeIcon app) => () => HomeSystem.UpdateAppIconBadge(app);

        var badgeApis = new Stack<BadgeApi>();
        if (from_title_flg || isNewDay)
            badgeApis.Push(new(new EventGetRevivalList(), null, Refresh(HomeIcon.Revazizivaz)));
        if (from_title_flg)
            badgeApis.Push(new(new InfoGetJobList(), null, Refresh(HomeIcon.Jobs)));
        else
            HomeSystem.UpdateAppIconBadge(HomeIcon.Jobs);
        HomeSystem.UpdateAppIconBadge(HomeIcon.Zevevida);
        if (isNewDay)
        {
            badgeApis.Push(new(null, ApiManager.QuestGetChapter(true, QueueType.LessOnlyAsync), Refresh(HomeIcon.Quest)));
            badgeApis.Push(new(null, global::KITRA.Shop.ApiManager.ShopGetList(null, false, false), Refresh(HomeIcon.Shop)));
        }
        badgeApis.Push(new(new CharacterGetPhone(), null, Refresh(HomeIcon.Phone)));
        badgeApis.Push(new(new CharacterGetChat(), null, Refresh(HomeIcon.Chat)));
        badgeApis.Push(new(new InfoGetMissionTabList(), null, null));
        badgeApis.Push(new(new InfoGetMissionList(), null, Refresh(HomeIcon.Todo)));
        badgeApis.Push(
            new(null, CardStoryData.RequestCharacterGetCardStory(QueueType.LessOnlyAsync), Refresh(HomeIcon.Cardstory))
        );

        var workers = new List<Routine>();
        try
        {
            for (var i = 0; i < BadgeWorkers; i++)
                workers.Add(SceneManager.StartCoroutineByInstance(BadgeApiLoop(badgeApis)));
            foreach (var worker in workers)
                yield return worker;
        }
        finally
        {
            foreach (var worker in workers)
                worker.Stop();
        }
        HomeSystem.UpdateAppIconBadge(0);
        MenuIconBase.IsEnableAutoUpdatePlayable = true;
    }

    static IEnumerator BadgeApiLoop(Stack<BadgeApi> badgeApis)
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
    internal static bool AreBadgesFetched => instance?.badgeUpdates is { IsRunning: false };
}
