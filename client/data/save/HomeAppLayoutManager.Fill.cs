namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

public partial class HomeAppLayoutManager
{
    static bool IsWeekQuestReleased =>
        ServerSettingManager.GetDateTime(ServerSettingType.WeekQuestRelease, out var release) && GameTimer.Now >= release;

    /// <summary>Mends a damaged save: the dock holds exactly its three apps, and no app stands in the grid twice.</summary>
    public void RepairIcons()
    {
        var dock = new HomeAppLayoutManager().layoutLefts;
        layoutLefts =
        [
            .. (layoutLefts ?? [])
                .Concat(dock)
                .Where(x => dock.Exists(own => own.appType == x?.appType))
                .DistinctBy(x => x.appType),
        ];
        ResetLeftLayoutNumber();
        var seen = new HashSet<(HomeIcon, int)>();
        layoutRights = (layoutRights ?? []).FindAll(x =>
            x != null && seen.Add((x.appType, x.appType == HomeIcon.Event ? x.eventId : 0))
        );
    }

    /// <summary>Empties a grid of another version, or one from before the weekly quest.</summary>
    public void CheckVersion()
    {
        if (IsWeekQuestReleased && !layoutRights.Exists(x => x.appType == HomeIcon.Weekquest))
            version = 0;
        if (version != CurrentVersion)
            layoutRights.Clear();
        version = CurrentVersion;
    }

    /// <summary>Whether the events in the grid are no longer those that run, or stand in another order.</summary>
    public bool IsChangeSortNo(IReadOnlyList<EventIconManager.EventIconData> icons) =>
        EventSlots.Any(slot => !icons.Any(x => x.EventID == slot.eventId && x.SortNo == slot.eventSortNo))
        || icons.Any(x => !layoutRights.Exists(slot => slot.eventId == x.EventID));

    public void ResetEventIfChangeSortNo(IReadOnlyList<EventIconManager.EventIconData> icons)
    {
        if (!IsChangeSortNo(icons))
            return;
        foreach (var slot in EventSlots)
            slot.eventId = 0;
    }

    /// <summary>An icon that the master table has no more, or has elsewhere, empties the grid.</summary>
    public void RemoveDefaultIcon(MasterHomeIcon master)
    {
        if (
            layoutRights.Exists(x =>
                !(master.list ?? []).Any(row => row.AppType == x.appType && row.sort == x.sortNo && row.page == x.pageNo)
            )
        )
            layoutRights.Clear();
    }

    public void RemoveEndedRivivalGacha(IReadOnlyList<EventIconManager.EventIconData> rivivalGachas)
    {
        if (rivivalGachas.Count == 0)
            layoutRights.RemoveAll(x => x.appType == HomeIcon.Revivalgacha);
        ResetRightLayoutNumber();
    }

    /// <summary>Adds the icons and event slots that the master table has and the grid lacks.</summary>
    public void AddIcons(MasterHomeIcon? master)
    {
        for (var page = 1; page <= (master?.MaxPageNo ?? 0); page++)
        {
            var events = 0;
            foreach (var row in master!.GetByPage(page).OrderBy(x => x.sort))
            {
                var isThere =
                    row.AppType == HomeIcon.Event
                        ? GetPageData(page).Count(x => x.appType == HomeIcon.Event) >= ++events
                        : layoutRights.Exists(x => x.appType == row.AppType);
                if (!isThere)
                    layoutRights.Add(new(row.AppType, GetMaxRightLayoutNumber(page) + 1, page, row.sort));
            }
        }
        ResetRightLayoutNumber();
    }

    /// <summary>Hides the weekly quest until its release.</summary>
    public void RemoveWeekQuest()
    {
        if (IsWeekQuestReleased)
            return;
        RemoveFirst(HomeIcon.Weekquest);
        ResetRightLayoutNumber();
    }

    /// <summary>Gives each running event a slot, the one it had if it can; slots left over go.</summary>
    public void FixIcons(
        IReadOnlyList<EventIconManager.EventIconData> eventIcons,
        IReadOnlyList<EventIconManager.EventIconData>? revivalGachas
    )
    {
        if (revivalGachas is not { Count: > 0 })
            RemoveFirst(HomeIcon.Revivalgacha);
        var pending = eventIcons.ToList();
        var slots = EventSlots.ToList();
        slots.RemoveAll(slot =>
            slot.eventId != 0 && pending.FindIndex(x => x.EventID == slot.eventId) is var at and >= 0 && Take(at)
        );
        foreach (var slot in slots)
        {
            if (pending.Count == 0)
            {
                layoutRights.Remove(slot);
                continue;
            }
            slot.eventId = pending[0].EventID;
            slot.eventSortNo = pending[0].SortNo;
            pending.RemoveAt(0);
        }
        ResetRightLayoutNumber();

        bool Take(int at)
        {
            pending.RemoveAt(at);
            return true;
        }
    }

    IEnumerable<LayoutData> EventSlots => layoutRights.Where(x => x.appType == HomeIcon.Event);

    void RemoveFirst(HomeIcon app)
    {
        if (layoutRights.Find(x => x.appType == app) is { } icon)
            layoutRights.Remove(icon);
    }
}
