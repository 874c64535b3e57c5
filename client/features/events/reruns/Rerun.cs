namespace KITRA.SceneRevaziZivaz;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>Where a past event stands for the player.</summary>
public enum RerunState
{
    Free,
    Closed,
    Running,
    Ended,
}

/// <summary>A past event that the app offers, with its master row.</summary>
public sealed record Rerun(RevivalEvent.List Entry, MasterEvent.List Master)
{
    /// <summary>Earlier events are listed under this year.</summary>
    const int FirstYear = 2020;

    public int Id => Master.id;
    public int Year => Math.Max(FirstYear, Master.Start.ToLocalTime().Year);
    public bool WasOpened => Entry.is_revival == 1;

    public RerunState State =>
        WasOpened ? (GameTimer.Now < Entry.CloseDatetime ? RerunState.Running : RerunState.Ended)
        : Entry.is_free == 1 && GameTimer.Now <= Entry.FreeCloseDatetime ? RerunState.Free
        : RerunState.Closed;

    public static List<Rerun> Offered() =>
        [
            .. from entry in RevaziZivazApiManager.Entries.Order(Comparer<RevivalEvent.List>.Create(SortEvent))
            let master = ResponseCache.GetMasterEvent(entry.event_id)
            where master != null && entry.RevivalDatetime <= GameTimer.Now
            select new Rerun(entry, master),
        ];

    /// <summary>The player's re-runs first, the soonest to end in front; then the others, the latest in front.</summary>
    static int SortEvent(RevivalEvent.List a, RevivalEvent.List b) =>
        a.is_revival != b.is_revival ? b.is_revival.CompareTo(a.is_revival)
        : a.is_revival == 1 ? a.CloseDatetime.CompareTo(b.CloseDatetime)
        : b.RevivalDatetime.CompareTo(a.RevivalDatetime);
}

/// <summary>The ways to pay for a re-run.</summary>
public static class RerunCosts
{
    public static RevivalDetail.Cost? CostIn(this RevivalDetail detail, ItemType type) =>
        detail.cost.LastOrDefault(cost => ResponseCache.GetMasterItem(cost.item_id)?.item_type == (int)type);

    /// <summary>How much the player lacks; 0 or less if it can be paid.</summary>
    public static int Shortage(this RevivalDetail.Cost cost) => cost.need_count - ItemDataManager.HeldCount(cost.item_id);
}
