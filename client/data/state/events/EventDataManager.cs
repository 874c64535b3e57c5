namespace KITRA.Data;

using KITRA.Network.Response;
using KITRA.Notice;

/// <summary>The events that the server has opened to the player.</summary>
public static partial class EventDataManager
{
    public static readonly EntryList<EventData> events = new(x => x.EventId);

    /// <summary>Events that the answer does not name stay.</summary>
    public static void Set(ReleaseEvent? releaeEvent)
    {
        if (releaeEvent?.list == null)
            return;
        foreach (var row in releaeEvent.list)
        {
            row.ranking.list = row.ranking.list?.Where(x => x.no != 0).ToArray();
            events.Take(row.id, row);
        }
        EventNoticeManager.UpdateEventData(events);
    }

    public static void Reset() => events.Clear();

    public static EventData? GetByEventID(int eventId) => events.Get(eventId);

    public static EventData? GetByEventCode(string eventCode) => events.Find(x => x.MasterData?.code == eventCode);

    public static EventData? GetByQuestCode(string questCode)
    {
        var questId = MasterQuestDataManager.GetQuestID(questCode);
        return events.Find(x => x.Data?.quest_id == questId);
    }

    /// <summary>Null when there is no event at all.</summary>
    public static EventData[]? GetNowOpenEvents(bool release_only) =>
        events.Count == 0 ? null : [.. events.Where(x => !release_only || x.EventStatus == (int)EventStatus.Release)];

    // ---- changes that the player sees before the server's next answer

    public static void SetEventRuleView(int eventID, bool isView)
    {
        if (GetByEventID(eventID)?.Data is { } row)
            row.is_url_view = isView ? 1 : 0;
    }

    public static void SetHantItemIsGet(int eventID, int page_no, int rewardID, bool isGet)
    {
        if (
            GetByEventID(eventID)?.GetHantRewards(page_no)?.page_reward.FirstOrDefault(x => x.hunt_event_reward_id == rewardID) is
            { } reward
        )
            reward.is_get = isGet ? 1 : 0;
    }

    /// <summary>Event items that a battle dropped count as points of their event.</summary>
    public static void AddHuntPoint(BattleResult? result_2)
    {
        foreach (var run in result_2?.list ?? [])
        foreach (var drop in run.reward)
            if (ResponseCache.MetaGetData?.GetEventOfItem(drop.id) is { } item && GetByEventID(item.event_id)?.Data is { } row)
                row.hunt.point += drop.count;
    }
}
