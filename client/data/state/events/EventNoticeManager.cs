namespace KITRA.Notice;

using KITRA.App;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Tutorial;

/// <summary>Tells the player of events on their last day, and of past ones that can run again.</summary>
public sealed class EventNoticeManager : BehaviourSingleton<EventNoticeManager>
{
    static readonly TimeSpan LastDay = TimeSpan.FromHours(24);
    static readonly EntryList<EventNoticeData> eventNoticeDatas = new(x => x.EventData.EventId);

    /// <summary>An event that was announced stays so, whatever answers come.</summary>
    public static void UpdateEventData(EntryList<EventDataManager.EventData> datas)
    {
        _ = Instance;
        foreach (var data in datas)
            if (eventNoticeDatas.Get(data.EventId) is { } known)
                known.EventData = data;
            else
                eventNoticeDatas.Put(new EventNoticeData(data));
    }

    public static void Reset() => eventNoticeDatas.Clear();

    protected override void OnFrame()
    {
        if (Notices.MustWait())
            return;
        RevivalCheck();
        foreach (var data in eventNoticeDatas)
            data.Update();
    }

    void RevivalCheck()
    {
        if (ResponseCache.EventGetRevivalList?.revival_event.list is not { Length: > 0 } list)
            return;
        List<RevivalEvent.List>? ready = null;
        foreach (var past in list)
            if (past.is_view == 0 && past.RevivalDatetime <= GameTimer.Now)
                (ready ??= []).Add(past);
        if (ready == null || !TutorialManager.IsQuestFinished)
            return;
        ready.ForEach(past => past.is_view = 1);
        Notices.Raise(ToastType.RevivalEvent);
        new EventViewRevival
        {
            post_data = { event_list = [.. ready.Select(past => new EventViewRevivalRequest.EventList { id = past.event_id })] },
        }.Send(false);
    }

    /// <summary>Tells of one event's last day, once.</summary>
    public sealed class EventNoticeData(EventDataManager.EventData data)
    {
        public EventDataManager.EventData EventData { get; set; } = data;
        static List<int> Told => SaveData.Instance.noticeMng.toldLastDays;

        public bool IsTimeLeft24Hour => EventData.Data is { } row && row.End - GameTimer.Now < LastDay;

        public void Update()
        {
            if (EventData.EventStatus != (int)EventStatus.Release || !IsTimeLeft24Hour)
            {
                // It may run again.
                InGameNoticeManager.SetTold(Told, EventData.EventId, false);
                return;
            }
            if (!TutorialManager.IsQuestFinished || !InGameNoticeManager.SetTold(Told, EventData.EventId, true))
                return;
            if (
                (EventType?)EventData.MasterData?.type
                is null
                    or EventType.Normal
                    or EventType.CharacterBirthDay
                    or EventType.BirthDay
                    or EventType.BoxGacha
            )
                Notices.Raise(ToastType.EventLast, EventData.EventId);
        }
    }
}
