namespace KITRA.SceneHome.UI.MenuIcon;

using KITRA.App;
using KITRA.SceneQuest.UI.Event;

// The countdown, and how an icon in the anniversary dialog shows that it is not on offer.
public sealed partial class EventMenuUI
{
    static readonly Color greyedOut = new(.45882353f, .4509804f, .48235294f);

    (DateTime Start, DateTime End)? period;

    /// <summary>0 before the countdown has run.</summary>
    EventStatus eventStatus;
    DateTime nextTick;

    /// <summary>Reads the period anew.</summary>
    public override void UpdateLimitTimeText()
    {
        period = FindPeriod();
        SetActive(Parts.limitTag, period != null);
        Tick();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (GameTimer.Now >= nextTick)
            Tick();
    }

    void Tick()
    {
        var now = GameTimer.Now;
        nextTick = now.AddTicks(TimeSpan.TicksPerSecond - now.Ticks % TimeSpan.TicksPerSecond);
        if (period is var (start, end))
        {
            eventStatus =
                now < start ? EventStatus.Prerelease
                : now < end ? EventStatus.Release
                : EventStatus.Close;
            SetText(
                Parts.textLimit,
                now < start ? LocalizeManager.Get("HOME_APP_EVENT_LEFTTIME_START") : EventTexts.Left(end - now)
            );
        }
        if (IsAnniversary)
            ShowAvailability();
    }

    (DateTime, DateTime)? FindPeriod() =>
        IconType switch
        {
            null or EventIconType.EventTop or EventIconType.EventGroup when StoredEvent?.Data is { end: not "" } row => (
                row.Start,
                row.End
            ),
            EventIconType.Popup when PopupDataManager.Get(TargetID) is { IsEndLess: false } popup => (
                DateTime.MinValue,
                popup.EndTime
            ),
            EventIconType.Mission when GetMission(TargetID, false) is { close: not "" } mission => (
                mission.Release,
                mission.Close
            ),
            EventIconType.Gacha when GachaDataManager.Get(TargetID, false)?.Data is { end: not "" } gacha => (
                DateTime.MinValue,
                gacha.End
            ),
            EventIconType.Sale when SaleDataManager.Get(TargetID)?.Data is { close: not "" } sale => (
                DateTime.MinValue,
                sale.Close
            ),
            _ when IsAnniversary && ResponseCache.GetMasterEvent(eventID) is { } master => (master.Start, master.End),
            _ => null,
        };

    void ShowAvailability()
    {
        var isComplete = IconType == EventIconType.Mission && iconData!.IsCompleteMission;
        switch (eventStatus)
        {
            case EventStatus.Prerelease:
                SetAvailable(IconType == EventIconType.EventTop && StoredEvent != null);
                break;
            case EventStatus.Close when !AreRewardsOpen():
                SetAvailable(false, Parts.markEnded);
                break;
            case EventStatus.Release or EventStatus.Close when isComplete:
                SetAvailable(false, Parts.markCompleted);
                SetText(Parts.textLimit, LocalizeManager.Get("ANNIVERSARY_DATETIME_COMPLETE"));
                break;
            case EventStatus.Release when IconType == EventIconType.Sale && AppMenuManager.IsSoldOut(iconData!):
                SetAvailable(false, Parts.markSoldOut);
                SetText(Parts.textLimit, LocalizeManager.Get("ANNIVERSARY_DATETIME_SOLDOUT"));
                break;
            case EventStatus.Release or EventStatus.Close:
                SetAvailable(true);
                break;
        }
    }

    /// <summary>Rewards can still be collected for a while after the end.</summary>
    bool AreRewardsOpen() =>
        IconType switch
        {
            EventIconType.EventTop => StoredEvent?.Data?.hunt is { reward_end: not "" } hunt && GameTimer.Now < hunt.RewardEnd,
            EventIconType.Mission => GetMission(TargetID, false) is { reward_close: not "" } mission
                && GameTimer.Now < mission.RewardClose,
            _ => false,
        };

    void SetAvailable(bool available, Node? mark = null)
    {
        EnableButton = available;
        SetColor(Parts.image, available ? Color.White : greyedOut);
        foreach (var one in (ReadOnlySpan<Node?>)[Parts.markCompleted, Parts.markSoldOut, Parts.markEnded])
            SetActive(one, one == mark);
    }
}
