namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>The icons by which the home screen offers events. They stay through a new start, until the next answer.</summary>
public static class EventIconManager
{
    /// <summary>Icons that the home screen makes itself.</summary>
    public const int RevaziZivazEventId = -999,
        RivivalGachaEventId = -1000;

    static readonly List<EventIconData> eventIconDatas = [];

    public static void Set(EventIcon? icon)
    {
        eventIconDatas.Clear();
        foreach (var row in icon?.list ?? [])
            eventIconDatas.Add(new EventIconData { Data = row });
    }

    public static EventIconData? GetIconData(int event_id) => eventIconDatas.Find(x => x.Data?.id == event_id);

    public static EventIconData? GetIconData(int type, int id) =>
        eventIconDatas.Find(x => x.Data?.type == type && x.TargetID == id);

    public static EventIconData? GetIconDataByGachaID(int gacha_id) => GetIconData((int)EventIconType.Gacha, gacha_id);

    // Only these two look at the period.
    public static List<EventIconData> GetIconDatas(int type) => eventIconDatas.FindAll(x => x.IconType == type && x.IsInPeriod);

    /// <summary>In display order; those without a number come last.</summary>
    public static List<EventIconData> GetSortedEventIcons() =>
        [.. eventIconDatas.Where(x => x.IsInPeriod).OrderBy(x => x.SortNo == 0).ThenBy(x => x.SortNo)];

    /// <summary>One icon.</summary>
    public sealed class EventIconData : Entry<EventIcon.List>
    {
        public int EventID => Data?.id ?? 0;
        public int IconType => Data?.type ?? 0;
        public int TargetID => Data?.target_id ?? 0;
        public int SortNo => Data?.sort_no ?? 0;
        public string Title => Data?.title ?? "";
        public string IconPath => Data?.icon ?? "";
        public string IconUrl => Data?.url ?? "";
        public bool IsRevival => Data is { is_revival_folder: not 0 };
        public bool IsInPeriod => Period.IsOpen("", Data?.close ?? "", GameTimer.Now);
        public MasterEvent.List? MasterEvent => ResponseCache.GetMasterEvent(EventID);

        public bool IsCompleteMission
        {
            get => Data is { is_mission_complete: not 0 };
            set
            {
                if (Data != null)
                    Data.is_mission_complete = value ? 1 : 0;
            }
        }
    }
}
