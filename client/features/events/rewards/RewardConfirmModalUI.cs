/*
 * Runs the reward dialog from loading to removal. Open loads the template and Initialize stores
 * the event and the opener, takes the backdrop, wires the buttons and fills the first tab; after
 * that each tab is filled when it is selected. OnFrame watches, at the pace of the ticker, for a
 * change of the event's status and for the end of the claim period. CloseModal gives the screen
 * back at once and leaves the removal to Leave, after the animation. In between isClosing is set,
 * and the taps, claims and checks respect it.
 */
namespace KITRA.SceneQuest.UI.Event;

using global::Common.Modal;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Tab;
using KITRA.Network.Response;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneQuest.UI.Event.BoxGacha;
using KITRA.SceneQuest.UI.Event.Ranking;
using VemraUtil.Scene;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>An event's rewards and standings: point rewards, ranking rewards, the ranking and the drawers, a tab each.</summary>
public sealed partial class RewardConfirmModalUI : UIBase
{
    /// <summary>
    /// The numeric values index tabs.toggles and tabPages, so a change of order here must be made
    /// in the template as well.
    /// </summary>
    public enum TabType
    {
        HantReward,
        RankingReward,
        Ranking,
        BoxGacha,
    }

    /// <summary>What the screen that opens the dialog tells it, and wants to be told.</summary>
    public sealed class Opener
    {
        public Action? ToHome { get; init; }
        public Action? BadgeChanged { get; init; }
        public Action<int>? RankChanged { get; init; }

        /// <summary>The dialog's backdrop covers the screen, or is about to give it back.</summary>
        public Action<bool>? SetCovered { get; init; }

        /// <summary>The re-run app shows no ranking, and lets the player stay after the claim period.</summary>
        public bool IsRevaziZivaz { get; init; }

        /// <summary>Rewards are on view only.</summary>
        public bool IsRevivalNotOpen { get; init; }
    }

    public required Canvas canvas;
    public required ClipPlayer animationInOut;
    public required ScreenBackdrop screenCaptureEffect;
    public required BlurBelow blurBelow;
    public required Modal.Button backGroundButton;
    public required Modal.Button closeButton;
    public required Node baseBirthday;
    public required EventPoster poster;
    public required TabViewController tabs;

    /// <summary>By <see cref="TabType"/>.</summary>
    public List<Node> tabPages = [];
    public required Text tabTitleText;
    public required Text deadlineText;
    public required Text attentionText;

    public List<RawPicture> itemIcons = [];
    public required Text nowHantPointText;
    public required Node goNowHuntItemTotalRoot;
    public required Text nowHantPointTotalText;
    public required Node goNowRankRoot;
    public required Text nowRankText;

    public required RankingUI rankingObj;
    public required BoxGachaUI boxGachaObj;
    public required Modal.Button buttonBoxGacha;
    public required BadgeNumIcon boxGachaBadgeNum;

    /// <summary>
    /// Null until Initialize has run, which OnFrame has to allow for.
    /// </summary>
    EventData eventData = null!;
    Opener opener = null!;
    TabType nowActiveTabType;
    /// <summary>
    /// The status that the view was last built for; OnFrame compares it with the current one.
    /// </summary>
    EventStatus shownStatus;
    SecondTicker ticker;
    bool isClosing;
    /// <summary>
    /// Keeps the hold on overlays; stopping it in CloseModal ends the hold before the dialog is
    /// gone.
    /// </summary>
    Routine? alone;
    /// <summary>
    /// Once set it stays set, so the player is told of the end of the period only once.
    /// </summary>
    bool hasExpired;

    /// <summary>
    /// Needs an event whose Data is present, as nothing here checks it.
    /// </summary>
    ReleaseEvent.List Row => eventData.Data!;
    bool HasRanking => eventData.IsExistRanking && !opener.IsRevaziZivaz && !eventData.IsRerun();

    /// <summary>
    /// Gives null if the template cannot be loaded, and then none of the opener's callbacks run.
    /// </summary>
    public static RewardConfirmModalUI? Open(EventData eventData, TabType tabType, Opener opener)
    {
        var dialog = Templates.Load<RewardConfirmModalUI>("Quest/Event/RewardConfirmModal");
        dialog?.Initialize(eventData, tabType, opener);
        return dialog;
    }

    /// <summary>Hides and shows the dialog together with the screen that opened it.</summary>
    public void SetModalActive(bool active)
    {
        // A dialog caught in its leaving animation is removed at once: its opener has already been
        // told that the screen is free.
        if (isClosing)
        {
            Node.Destroy();
            return;
        }
        Node.Active = active;
        rankingObj.SetDialogsActive(active);
        // Points, rank and drawers may have changed while the dialog was hidden.
        if (active)
            ShowFigures();
    }

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, false);
        canvas.SetCanvasCamera();
    }

    /// <summary>
    /// Takes the back button and starts the hold together; CloseModal undoes both.
    /// </summary>
    protected override void OnEnable()
    {
        BackButtonManager.SetBackAction(CloseModal);
        alone = StartRoutine(Hold.Lasting(Off.Overlays));
    }

    protected override void OnFrame()
    {
        if (eventData == null)
            return;
        if (!ticker.Tick())
            return;
        if (shownStatus != (EventStatus)eventData.EventStatus)
            OnEventStatusChanged();
        CheckCanBrowse();
    }

    void Initialize(EventData data, TabType tabType, Opener from)
    {
        // Both fields come first because nearly all that follows reads them, HasRanking and
        // ShowFigures included.
        eventData = data;
        opener = from;
        // The picture is taken before the opener hears that it is covered, since it may change the
        // screen in response.
        screenCaptureEffect.Capture();
        opener.SetCovered?.Invoke(true);
        EventPictures.PointIcon(data, itemIcons);
        if (data.MasterData is { } master)
            poster.Show(master);
        baseBirthday.Active = data.MasterData?.type == (int)EventType.CharacterBirthDay;
        goNowRankRoot.Active = HasRanking;
        shownStatus = (EventStatus)data.EventStatus;
        ShowFigures();

        closeButton.OnTap(CloseModal);
        backGroundButton.OnTap(CloseModal);
        buttonBoxGacha.OnTap(GoToBoxGacha);
        rankingObj.Init(data, UpdateMyRank);
        // Must come before the tabs: filling the first one already reads the page number set here.
        InitHantRewardPageInfo();
        // An event with drawers has no tab for point rewards, so a request for that tab leads to
        // the drawers.
        SetAllTabToggleInfo(data.IsBoxGacha && tabType == TabType.HantReward ? TabType.BoxGacha : tabType);
        SePlayer.PlaySE(SeId.ShowPopup, false);
        animationInOut.Play("Reward_In");
    }

    void SetAllTabToggleInfo(TabType first)
    {
        void Offer(TabType tab, bool isOffered) => SetActive(tabs.toggles[(int)tab], isOffered);

        Offer(TabType.HantReward, eventData.IsHunt && !eventData.IsBoxGacha && Row.hunt.reward.Length > 0);
        Offer(TabType.RankingReward, HasRanking && Row.ranking.reward.Length > 0);
        Offer(TabType.Ranking, HasRanking);
        Offer(TabType.BoxGacha, eventData.IsBoxGacha);
        // Selected before the handler is attached, so the first tab is filled by the direct call
        // below and not by the selection too.
        tabs.SetSelect((int)first, true);
        tabs.OnSelect = tab => CreateScrollViewContents((TabType)tab);
        CreateScrollViewContents(first);
    }

    void CreateScrollViewContents(TabType tabType)
    {
        nowActiveTabType = tabType;
        foreach (var (tab, node) in tabPages.Index())
            node.Active = tab == (int)tabType;
        // Must precede the switch: it turns the title on, and the drawers tab may turn it off
        // again.
        SetAllText();
        switch (tabType)
        {
            // Point rewards are built on the first visit only and keep their scroll position; page
            // changes rebuild them elsewhere. The other tabs are refreshed on each visit.
            case TabType.HantReward when hantRewardInfoUIs.Count == 0:
                CreateHantRewardContents();
                break;
            case TabType.RankingReward:
                CreateRankingRewardContents();
                break;
            case TabType.Ranking:
                rankingObj.CreateContents();
                break;
            case TabType.BoxGacha:
                UpdateViewForBoxGacha();
                break;
        }
    }

    /// <summary>
    /// The title gives way when CreateContents returns true. An event without drawer data passes
    /// null.
    /// </summary>
    void UpdateViewForBoxGacha() =>
        tabTitleText.Node.Active = !boxGachaObj.CreateContents(BoxGachaDataManager.Get(eventData.EventId)?.Data);

    // The drawers close with the event, and the player's band is then the one that was won.
    void OnEventStatusChanged()
    {
        shownStatus = (EventStatus)eventData.EventStatus;
        SetBoxGachaSettings();
        // Only needed while the tab is in view, as opening it builds the rows anew anyway.
        if (nowActiveTabType == TabType.RankingReward)
            CreateRankingRewardContents();
    }

    void SetAllText()
    {
        var (title, note) = nowActiveTabType switch
        {
            TabType.HantReward => (
                eventData.MaxPageNo > 1 ? "REWARD_CONFIRM_MODAL_HANT_REWARD_TITLE" : "REWARD_CONFIRM_MODAL_HANT_REWARD_TITLE1",
                "REWARD_CONFIRM_MODAL_HANT_REWARD_ATTENTION_TEXT"
            ),
            TabType.RankingReward => (
                "REWARD_CONFIRM_MODAL_RANKING_REWARD_TITLE",
                "REWARD_CONFIRM_MODAL_RANKING_REWARD_ATTENTION_TEXT"
            ),
            TabType.Ranking => ("RANKING_MODAL_TITLE", null),
            _ => ("REWARD_CONFIRM_MODAL_BOXGACHA_TITLE", "REWARD_CONFIRM_MODAL_BOXGACHA_ATTENTION_TEXT"),
        };
        tabTitleText.Node.Active = true;
        // Each title is given the page number, so a page change has to run this method again.
        tabTitleText.Value = LocalizeManager.Format(title, nowActiveHantRewardPageNo);
        attentionText.Value = note == null ? "" : LocalizeManager.Get(note);
        deadlineText.Node.Active = nowActiveTabType == TabType.HantReward && !opener.IsRevivalNotOpen;
        deadlineText.Value = TimeText.Fill("REWARD_CONFIRM_MODAL_CAN_BROWSE_TERM_TEXT", Row.hunt.RewardEnd);
    }

    void ShowFigures()
    {
        nowHantPointText.Value = $"{eventData.NowHantPoint:#,0}";
        nowHantPointTotalText.Value = $"{Row.hunt.point:#,0}";
        // The total appears only where it tells more than the current figure: with 300 now and
        // 1,200 in total it shows, with 300 in both it does not.
        goNowHuntItemTotalRoot.Active = eventData.IsBoxGacha && Row.hunt.point != eventData.NowHantPoint;
        UpdateMyRank(eventData.NowRank);
        SetBoxGachaSettings();
    }

    /// <summary>
    /// Runs from ShowFigures and as the ranking's callback, so the opener hears the rank on
    /// opening, on each return and when the ranking brings a new one.
    /// </summary>
    void UpdateMyRank(int rank)
    {
        nowRankText.Value = EventTexts.Rank(eventData, rank);
        opener.RankChanged?.Invoke(rank);
    }

    void SetBoxGachaSettings()
    {
        buttonBoxGacha.Node.Active = eventData.EventStatus == (int)EventStatus.Release;
        boxGachaBadgeNum.SetBadgeNum = eventData.PayableDraws();
    }

    void GoToBoxGacha()
    {
        // CloseModal ignores a second call, but the drawers would still be opened by a tap during
        // the animation.
        if (isClosing)
            return;
        SceneBoxGacha.BoxGachaHeader.IsReturnTextChange = SceneManager.CurrentSceneId == SceneId.SceneQuest;
        CloseModal();
        eventData.OpenDrawers();
    }

    /// <summary>
    /// While another event call is busy nothing is decided, and a later tick looks again. An end
    /// equal to the current time already counts as over.
    /// </summary>
    void CheckCanBrowse()
    {
        if (hasExpired || isClosing || opener.IsRevaziZivaz || !eventData.IsHunt || EventCalls.IsBusy)
            return;
        hasExpired = Row.hunt.RewardEnd <= GameTimer.Now;
        if (hasExpired)
            EventCalls.TellPeriodOver(opener.ToHome);
    }

    void CloseModal()
    {
        if (isClosing)
            return;
        // Set first, so that a second tap, the back button or a tick cannot start the closing
        // again.
        isClosing = true;
        BackButtonManager.DelItemBackAction(CloseModal);
        SePlayer.PlaySE(SeId.Select, false);
        SePlayer.PlaySE(SeId.ShowPopup, false);
        screenCaptureEffect.Release();
        blurBelow.Enabled = false;
        opener.SetCovered?.Invoke(false);
        alone?.Stop();
        StartRoutine(Leave());
    }

    /// <summary>
    /// The node lives until the animation is through, because this routine runs on it.
    /// </summary>
    IEnumerator Leave()
    {
        yield return animationInOut.PlayThrough("Reward_Out");
        Node.Destroy();
    }
}
