/*
 * Works out the missions badge straight from the cached server answers, without a
 * MissionDataController, so it needs no open missions screen. Both public queries go through
 * BadgeTabs, which picks the tabs, and CountClaimable, which counts the receivable orders that the
 * player can reach.
 */
namespace KITRA.SceneMission;

using KITRA.App;
using KITRA.Network.Response;

public static partial class MissionApiManager
{
    /// <summary>The count on home's icon: claimable orders, unseen tabs, and tea that is waiting.</summary>
    public static int GetMissionbadgeNum()
    {
        // Both answers are needed here, while HasClaimableMission below needs only the mission
        // list.
        if (
            ResponseCache.InfoGetMissionList?.mission is not { list: not null } record
            || ResponseCache.InfoGetMissionTabList?.mission_tab is not { } tabs
        )
            return 0;
        var total = TeaWindows.IsWaiting(tabs.time_limit ?? [], record, GameTimer.Now) ? 1 : 0;
        foreach (var tab in BadgeTabs)
        {
            var isNew = tabs.list?.Any(entry => entry.mission_tab_id == tab.id && entry.is_new == 1) == true;
            // Being new adds nothing to a tab that already counts: 3 claimable orders in a new tab
            // give 3, none give 1.
            total += Math.Max(CountClaimable(tab), isNew ? 1 : 0);
        }
        return total;
    }

    /// <summary>A mission is done, and its reward waits. Tea and unseen tabs do not count.</summary>
    public static bool HasClaimableMission() =>
        ResponseCache.InfoGetMissionList?.mission is { list: not null } && BadgeTabs.Any(tab => CountClaimable(tab) > 0);

    static IEnumerable<MasterMission.Tab> BadgeTabs
    {
        get
        {
            // Read once, so that the quest record is not looked up again for each tab.
            var skipsEvents = MissionRecords.IsSkipEventTabs;
            return MissionRecords.MasterTabs.Where(tab => !skipsEvents || tab.Kind() != MissionTabType.Event);
        }
    }

    /// <summary>
    /// CountsForBadge rejects missions without a cached entry, which is what makes the lookup in
    /// the sum non-null. Only the stored status matters, so an order whose claim is unanswered
    /// still counts until the answer replaces its entry.
    /// </summary>
    static int CountClaimable(MasterMission.Tab tab) =>
        tab
            .mission.Where(mission => tab.CountsForBadge(mission, CachedEntry))
            .Sum(mission =>
                CachedEntry(mission.mission_id)!.order.Count(order => order.mission_status == MissionStatus.Receivable)
            );

    static Mission.List? CachedEntry(int missionId) =>
        ResponseCache.InfoGetMissionList?.mission.list?.FirstOrDefault(entry => entry.mission_id == missionId);
}
