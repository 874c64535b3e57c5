/*
 * Turns taps on the event page into dialogs, a toast or a change of scene. The rules and the
 * reward dialog share one gate, OnOpenOrCloseModalEvent, which blocks the page's touches and
 * pauses the claim-period check while they are open. The fields rules and rewardConfirmModalUI
 * remember what was opened last, so that a second tap does not open it twice. The way to the map
 * first stores where the player came from and what to boot, then loads the quest scene.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Modal.Pickup;
using KITRA.SceneHome.App;
using KITRA.SceneMission;
using KITRA.SceneQuest.Coma;
using KITRA.SceneRevaziZivaz;
using VemraUtil;
using VemraUtil.Scene;
using TabType = RewardConfirmModalUI.TabType;

// The page's buttons and where they lead.
public sealed partial class EventTopModalUI
{
    public required Modal.Button hantRewardButton;
    public required Modal.Button rankingRewardButton;
    public required Modal.Button ruleButton;
    public required Modal.Button rewardInfoButton;
    public required Modal.Button pickupButton;
    public required Modal.Button gachaButton;
    public required Modal.Button mapButton;
    public required Modal.Button boxGachaGoButton;
    public required Modal.Button boxGachaListButton;

    /// <summary>
    /// Is not cleared when the dialog goes, so test it with Exists(). The timers also read it
    /// before they interrupt the player.
    /// </summary>
    RewardConfirmModalUI? rewardConfirmModalUI;
    Routine? rules;

    /// <summary>Opens the rules unless the player has seen them, or the event is over.</summary>
    public void OfferRules()
    {
        // Reload calls this too, after a wait in which the page may have been hidden, hence the
        // test of IsActive.
        if (IsActive && Row.is_url_view == 0 && eventData.EventStatus != (int)EventStatus.Close)
            CreateEventRule();
    }

    /// <summary>
    /// Initialize must have set eventData first: OpenDrawers is bound to the event held at this
    /// moment, while the lambdas read theirs at the tap.
    /// </summary>
    void SetAllButtonListener()
    {
        hantRewardButton.OnTap(() => CreateRewardConfirmModal(TabType.HantReward));
        rankingRewardButton.OnTap(() => CreateRewardConfirmModal(TabType.RankingReward));
        boxGachaListButton.OnTap(() => CreateRewardConfirmModal(TabType.BoxGacha));
        boxGachaGoButton.OnTap(eventData.OpenDrawers);
        ruleButton.OnTap(CreateEventRule);
        rewardInfoButton.OnTap(OpenRewardCards);
        pickupButton.OnTap(() =>
            ModalManager.OpenPickup(Row.appeal_card, ModalPickup.From.Event, Row.status == (int)EventStatus.RevivalRelease)
        );
        gachaButton.OnTap(() => SceneGacha.SceneGacha.PlayGachaScene(Row.gacha.gacha_id, AppSceneManager.LoadOption.None));
        mapButton.OnTap(OnMapButton);
    }

    /// <summary>While a dialog of the page is open, the page takes no taps and keeps its notices back.</summary>
    void OnOpenOrCloseModalEvent(bool isOpen)
    {
        page.Need<Group>().BlocksTouches = !isOpen;
        if (isOpen)
            PauseUpdateEventRewardEndDateTime();
        else
            ResumeUpdateEventRewardEndDateTime();
    }

    void CreateEventRule()
    {
        // True both when no rules were ever opened and when the last routine has ended.
        if (rules is not { IsRunning: true })
            rules = StartRoutine(ShowRules());
    }

    IEnumerator ShowRules()
    {
        // The finally block gives touches and the claim-period check back even if the rules fail.
        // The page may have been destroyed during the wait, so it is touched only if it still
        // exists. The hold on notices ends after that, when the method is left.
        OnOpenOrCloseModalEvent(true);
        using var alone = new Hold(Off.Notices);
        try
        {
            yield return EventRules.CreateEventRule(eventData);
        }
        finally
        {
            if (this.Exists())
                OnOpenOrCloseModalEvent(false);
        }
    }

    void OpenRewardCards() =>
        Templates
            .Load<MissionCardListModal>(MissionCardListModal.Template)
            ?.Init(eventData.AllRankingRewards_CardDatas, eventData.AllHantRewards_CardDatas);

    void CreateRewardConfirmModal(TabType tabType)
    {
        if (rewardConfirmModalUI.Exists())
            return;
        rewardConfirmModalUI = RewardConfirmModalUI.Open(
            eventData,
            tabType,
            new()
            {
                ToHome = toHomeEvent,
                BadgeChanged = badgeEvent,
                RankChanged = UpdateMyRank,
                SetCovered = isCovered =>
                {
                    // Alpha hides the page but leaves its nodes active, and the same call blocks
                    // touches that would otherwise reach the invisible buttons.
                    page.Need<Group>().Alpha = isCovered ? 0 : 1;
                    OnOpenOrCloseModalEvent(isCovered);
                },
            }
        );
    }

    void OnMapButton()
    {
        // An open map of an event that is not a hunt gets no reaction at all.
        if (Row.is_open == 0)
            MapNotOpen();
        else if (eventData.IsHunt)
            SceneManager.StartCoroutineByInstance(ToMap());
    }

    void MapNotOpen()
    {
        var isSecret = Row.difficult_type_id == (int)Network.Response.MasterQuest.MapType.SECRET;
        var key = isSecret ? "EVENT_TOP_NOT_OPEN_MAP_SECRET_TEXT" : "EVENT_TOP_NOT_OPEN_MAP_NORMAL_TEXT";
        ToastCommonManager.SetToastCommon(LocalizeManager.Format(key, Row.chapter_no));
    }

    IEnumerator ToMap()
    {
        // Input goes off before the first wait, so that no further tap can start a second move
        // while the screen is captured.
        EventSystemInstance.Enabled = false;
        var option = SceneQuest.Option;
        var scene = SceneManager.CurrentSceneId;
        var isOverMap = scene == SceneId.SceneQuest;
        // Over the quest map, the current quest, chapter and map type are saved as the place to
        // come back to. From any other scene there is none, so NoQuest and -1 are stored.
        if (isOverMap)
            option.SaveIsFromEventTopInfo(
                EventID,
                scene,
                ComaDataManager.QuestCode,
                ComaDataManager.ChapterNum,
                (int)ComaDataManager.MapTypeInfo,
                true
            );
        else
            option.SaveIsFromEventTopInfo(EventID, scene, SceneQuest.NoQuest, -1, -1, false);
        // That scene also needs its year and this event noted, with the flag to open the event
        // page again.
        if (scene == SceneId.SceneRevaziZivaz)
            SceneRevaziZivaz.eventTopGoQuestOption = new()
            {
                selectYear = SceneRevaziZivaz.year,
                selectEventId = EventID,
                openEventTop = true,
            };
        // Chapter and difficulty are raised to at least 1: a chapter_no of 0 boots chapter 1,
        // while 3 stays 3.
        option.SetBootInfo(
            MasterQuestDataManager.GetQuestCode(Row.quest_id),
            Math.Max(1, Row.chapter_no),
            Math.Max(1, Row.difficult_type_id),
            SceneQuest.NoPart,
            isOverMap
        );
        LoadingManager.SetProgressMax(3);
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_EVENTTOP_LOADQUEST"));
        // The progress values are set before the loading screen appears, and the load starts only
        // once that screen is up.
        yield return LoadingManager.SetScreenCaptureLoading(true);
        SceneManager.LoadAsync(SceneId.SceneQuest, false, false);
    }
}
