/*
 * Holds the mission lists and tabs that the screens read. Set merges each server answer into the
 * lists already held, SetFromCache does so with the last cached answer, and SetTab stores the
 * tabs. The queries start from a master tab and look up the player's entry for each of its
 * missions; ListsOf is the common path that filters out missions with nothing to show.
 */
namespace KITRA.SceneMission;

using KITRA.Network.Response;

/// <summary>Joins the master missions with the player's progress.</summary>
public sealed partial class MissionDataController
{
    public Mission? baseMission { get; private set; }
    /// <summary>
    /// Null until the first Set and after Reset, which differs from empty: see
    /// GetMissionListByMissionID.
    /// </summary>
    public MissionDataList[]? mission { get; private set; }
    public MissionTab? baseTab { get; private set; }
    public List<MissionTab.List> missionTab { get; private set; } = [];

    /// <summary>The list is on its way; what the cache knows may be out of date.</summary>
    public bool IsFetching { get; set; }

    /// <summary>When the current login day ends.</summary>
    public DateTime LoginBaseTime { get; private set; }

    /// <summary>Merges a list answer; <paramref name="isReset"/> drops missions whose rewards have expired.</summary>
    public void Set(Mission? mission, DateTime loginBaseTime, bool isReset)
    {
        baseMission = mission;
        LoginBaseTime = loginBaseTime;
        List<MissionDataList> lists = [.. this.mission ?? []];
        // Known missions are merged, so their rows keep firstStatus and thereby their place.
        // Missions absent from the answer are kept.
        foreach (var entry in mission?.list ?? [])
            if (lists.Find(list => list.missionList?.mission_id == entry.mission_id) is { } known)
                known.AddSetData(new(entry));
            else
                lists.Add(new(entry));
        if (isReset)
            lists.RemoveAll(list => list.missionList!.IsRewardClosed());
        this.mission = [.. lists];
    }

    /// <summary>Merges the last list answer.</summary>
    public void SetFromCache(bool isReset = false)
    {
        var answer = ResponseCache.InfoGetMissionList;
        // With no cached answer the lists already held survive, but baseMission becomes null and
        // the login day ends at MinValue.
        Set(answer?.mission, answer?.server_time.LoginBaseTime ?? DateTime.MinValue, isReset);
    }

    public void SetTab(MissionTab? tab)
    {
        if (tab == null)
            return;
        // The list below is a copy but its entries are shared, so clearing is_new on one also
        // shows in baseTab.
        baseTab = tab;
        missionTab = [.. tab.list ?? []];
    }

    /// <summary>
    /// Tabs and login time stay. Dropping the lists makes the next Set build new rows, which takes
    /// firstStatus afresh from the server's status and so lets claimed rows move down.
    /// </summary>
    public void Reset()
    {
        baseMission = null;
        mission = null;
    }

    public MissionTab.List? GetUserTab(int tabId) => missionTab.Find(tab => tab.mission_tab_id == tabId);

    /// <summary>
    /// Before any list is set, each id gives an empty list object; afterwards an unknown id gives
    /// null. GetTab therefore accepts any tab with missions at first, and later only one with a
    /// mission that is held.
    /// </summary>
    public MissionDataList? GetMissionListByMissionID(int missionId) =>
        mission == null ? new(null) : Array.Find(mission, list => list.missionList?.mission_id == missionId);

    public Mission.List? GetEntry(int missionId) => GetMissionListByMissionID(missionId)?.missionList;

    public MasterMission.Tab? GetTab(int tabId) =>
        ResponseCache.MetaGetData?.GetMissionTab(tabId) is { } tab
        && tab.mission.Any(one => GetMissionListByMissionID(one.mission_id) != null)
            ? tab
            : null;

    /// <summary>That mission of the tab, or with 0 its first.</summary>
    public MissionDataList? GetMissionList(int tabId, int missionId) =>
        ListsOf(ResponseCache.MetaGetData?.GetMissionTab(tabId), missionId).FirstOrDefault();

    /// <summary>
    /// With bBadge, locked pages and co-op missions not yet joined are left out; otherwise their
    /// orders are included.
    /// </summary>
    public MissionData[] GetOrder(MasterMission.Tab tabData, int missionId, bool bBadge) =>
        [
            .. ListsOf(tabData, missionId)
                .Where(list => !bBadge || tabData.CountsForBadge(list.master_mission!, GetEntry))
                .SelectMany(list => list.missionDatas),
        ];

    /// <summary>The tab's missions that have rows, in display order.</summary>
    public IEnumerable<MissionDataList> ListsOf(MasterMission.Tab? tab, int missionId = 0) =>
        (tab?.mission ?? [])
            .Where(one => missionId == 0 || one.mission_id == missionId)
            .Select(one => GetMissionListByMissionID(one.mission_id))
            .OfType<MissionDataList>()
            .Where(list => list is { master_mission: not null, missionDatas.Count: > 0 });
}
