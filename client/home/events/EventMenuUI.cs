namespace KITRA.SceneHome.UI.MenuIcon;

using KITRA.App;
using KITRA.Network.Response;
using KITRA.SceneHome.UI.EventList;

/// <summary>The icon of whatever runs for a time: an event, popup, mission, gacha, sale, group or link.</summary>
public sealed partial class EventMenuUI : MenuIconBase
{
    /// <summary>Types of the two icons that the client makes itself.</summary>
    const EventIconType RevivalApp = (EventIconType)1000,
        RevivalGacha = (EventIconType)1001;

    int eventID;
    EventIconManager.EventIconData? iconData;
    bool isSettingEvents;

    public EventMenuUI() => isAutoUpdatePlayableInfo = true;

    public override HomeIcon AppType => HomeIcon.Event;

    /// <summary>It stands in the anniversary dialog.</summary>
    public bool IsAnniversary { get; private set; }

    /// <summary>Runs when the event's page that this icon opened has closed.</summary>
    public Action? eventTopCloseAct { get; set; }

    public override int BadgeCount
    {
        get => CalcBadgeCount(eventID);
        set => base.BadgeCount = value;
    }

    EventIconType? IconType => (EventIconType?)iconData?.IconType;
    int TargetID => iconData?.TargetID ?? 0;
    EventDataManager.EventData? StoredEvent => EventDataManager.GetByEventID(eventID);

    /// <summary>The row of the re-run app or of the re-run gacha.</summary>
    internal static EventIconManager.EventIconData CreateOwnIcon(int eventId, int sortNo = int.MaxValue)
    {
        var isGacha = eventId == EventIconManager.RivivalGachaEventId;
        return new()
        {
            Data = new()
            {
                id = eventId,
                sort_no = sortNo,
                title = LocalizeManager.Get(isGacha ? "HOME_APP_REPRODUCTIONGACHA" : "HOME_APP_REVAZIZIVAZ"),
                type = (int)(isGacha ? RevivalGacha : RevivalApp),
            },
        };
    }

    static EventIconManager.EventIconData? FindIcon(int eventId) =>
        eventId is EventIconManager.RivivalGachaEventId or EventIconManager.RevaziZivazEventId
            ? CreateOwnIcon(eventId)
            : EventIconManager.GetIconData(eventId);

    public void SetEvent(int event_id, bool fromAnniversary)
    {
        isSettingEvents = true;
        eventID = event_id;
        IsAnniversary = fromAnniversary && event_id > 0;
        iconData = FindIcon(event_id);
        // Several events stand side by side, so each is named after its kind.
        if (IconType is { } type && Enum.IsDefined(type) && type != EventIconType.EventTop)
            Node.Name = $"Icon_Event{type}";
        Refresh();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    void Refresh()
    {
        if (!isSettingEvents)
            return;
        SetAppNameText();
        SetActive(Parts.sparkle, SaveData.Instance.userData.IsEffect && eventID > 0);
        UpdateLimitTimeText();
        _UpdatePlayableInfo();
    }

    protected override string AppName() =>
        !isSettingEvents ? "" : iconData?.Title ?? AppIconCreator.GetAppNameText(HomeIcon.Event, eventID);

    protected override void _UpdatePlayableInfo() => BadgeCount = CalcBadgeCount(eventID);

    int CalcBadgeCount(int id)
    {
        Parts.badgeNumIcon?.IsDrawNumber = IconType is not (RevivalApp or RevivalGacha);
        SetActiveReproduce(true);
        return GetBadgeCount(id);
    }

    public void SetActiveReproduce(bool flag) =>
        SetActive(Parts.markReproduce, flag && iconData != null && AppMenuManager.IsRevivalEvent(iconData));

    public static int GetBadgeCount(int eventID)
    {
        if (FindIcon(eventID) is not { } icon)
            return 0;
        return (EventIconType)icon.IconType switch
        {
            EventIconType.EventTop => CountRewards(EventDataManager.GetByEventID(eventID)),
            EventIconType.Mission => GetMission(icon.TargetID, true)
                ?.order.Count(order => order.mission_status == Network.MissionStatus.Receivable)
                ?? 0,
            EventIconType.Gacha => GachaDataManager.Get(icon.TargetID, false)?.Data is { IsDisplay: true } gacha
            && gacha.IsFreeContains()
                ? 1
                : 0,
            EventIconType.EventGroup when EventListUI.Instance != null => icon.Data!.event_group.Where(member =>
                    member.id != eventID
                )
                .Sum(member => GetBadgeCount(member.id)),
            RevivalApp => HasUnseenRevival() ? 1 : 0,
            RevivalGacha => GachaDataManager.GetRevivals().Exists(gacha => gacha.Data is { IsNew: true }) ? 1 : 0,
            _ => 0,
        };
    }

    static int CountRewards(EventDataManager.EventData? data)
    {
        if (data == null)
            return 0;
        var draws = data.IsBoxGacha ? BoxGachaDataManager.Get(data.EventId)?.GetExecutableCount() ?? 0 : 0;
        return data.AllCanGetHantRewardNum + draws;
    }

    static bool HasUnseenRevival() =>
        ResponseCache.EventGetRevivalList?.revival_event.list?.Any(entry =>
            entry.is_new != 1 && entry.RevivalDatetime <= GameTimer.Now
        ) ?? false;

    /// <param name="bBadge">A shared mission that the player has not joined counts as none.</param>
    static Mission.List? GetMission(int mission_id, bool bBadge)
    {
        var mission = ResponseCache.InfoGetMissionList?.mission.list?.FirstOrDefault(row => row.mission_id == mission_id);
        var isShared = ResponseCache.MetaGetData?.GetMission(mission_id)?.mission_type == (int)MissionType.Cooperation;
        return bBadge && isShared && mission is { is_join: 0 } ? null : mission;
    }
}
