namespace KITRA.SceneQuest.UI;

using KITRA.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneQuest.UI.Event;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>One event in the map's open folder, with the time it has left.</summary>
public sealed class EventButtonUI : UIBase
{
    public required Modal.Button button;
    public required RawPicture icon;
    public required Text appNameText;
    public required Text eventLimitText;
    public required BadgeNumIcon hantRewardCheckButtonBadge;

    EventData eventData = null!;

    /// <param name="closeFolder">Called before the event's page opens.</param>
    public void Initialize(EventData eventData, Action closeFolder)
    {
        this.eventData = eventData;
        button.OnTap(() =>
        {
            closeFolder();
            OpenPage();
        });
        appNameText.Value = eventData.EventTitle;
        AppIconCreator.SetTexture(icon, eventData.EventId, null);
    }

    public void UpdateBadgeInfo() =>
        hantRewardCheckButtonBadge.SetBadgeNum = eventData.AllCanGetHantRewardNum + eventData.PayableDraws();

    /// <summary>Writes the time left. Hides the button and answers false once not even rewards can be claimed.</summary>
    public bool UpdateEventDateTime()
    {
        var row = eventData.Data!;
        Node.Active = GameTimer.Now < (eventData.IsHunt ? row.hunt.RewardEnd : row.End);
        eventLimitText.Value = (EventStatus)eventData.EventStatus switch
        {
            EventStatus.Prerelease => LocalizeManager.Get("HOME_APP_EVENT_LEFTTIME_START"),
            EventStatus.Release => EventTexts.Left(row.End - GameTimer.Now),
            _ => LocalizeManager.Get("HOME_APP_EVENT_LEFTTIME_END"),
        };
        return Node.Active;
    }

    // On the owner: the page hides the map, and with it this button.
    void OpenPage() =>
        EventTopModalSetting.StartCoroutineByInstance(
            EventTopModalSetting.CreateEventTopModal(
                eventData,
                onCaptureBeforeEvent: null,
                onCaptureAfterEvent: () => QuestSystem.SetActiveCanvasGroup(false, false, true),
                onPromoButtonEvent: null,
                toHomeEvent: null,
                closeEvent: () => QuestSystem.SetActiveCanvasGroup(true, true, true),
                badgeEvent: () => QuestUI.Instance?.UpdateBadgeInfoOnQuestMap(),
                launcherEvent: null,
                isFromQuestMap: true,
                isFromAnniversary: false
            )
        );
}
