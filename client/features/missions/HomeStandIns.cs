namespace KITRA.SceneMission;

// Stand-in for missions: what home calls; the badge stays empty.

/// <summary>Fetches the missions and counts what can be collected.</summary>
public partial class MissionApiManager
{
    public static readonly List<int> noticeStartMissions = [];

    public static bool IsNoticeMissionClear { get; set; }

    public static int GetMissionbadgeNum() => 0;
}
