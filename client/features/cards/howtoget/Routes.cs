namespace KITRA.SceneContacts;

using KITRA.App;
using KITRA.Network.Response;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;

/// <summary>Which of the server's routes to a thing are listed, and whether they are open.</summary>
public static class Routes
{
    const int PanelMission = 1;

    public static TaAccessType Kind(this Access access) => (TaAccessType)access.access_type;

    /// <summary>Leaves out rankings of listed hunts, weekly quests before their release and, if asked, spent missions.</summary>
    public static IEnumerable<Access> Listed(Access[]? accesses, bool checksMissions = false) =>
        (accesses ?? []).Where(access =>
            access.Kind() switch
            {
                TaAccessType.Ranking => !IsHunt(accesses!, access.id),
                TaAccessType.WeekQuest => ServerSettingManager.GetDateTime(ServerSettingType.WeekQuestRelease, out var release)
                    && release <= GameTimer.Now,
                TaAccessType.Mission => !checksMissions || HasRewardLeft(access.id),
                _ => true,
            }
        );

    public static IEnumerable<Access> OpenFirst(IEnumerable<Access> accesses) => accesses.OrderBy(access => access.is_able == 0);

    public static bool IsHunt(Access[] accesses, int id) =>
        accesses.Any(access => access.Kind() == TaAccessType.Hunt && access.id == id);

    /// <summary>Open by the server's word, and not ended since.</summary>
    public static bool IsOpen(Access access) =>
        access.is_able != 0
        && access.Kind() switch
        {
            TaAccessType.Gacha => GachaDataManager.Get(access.id, true)?.Data is not { } gacha
                || gacha is { IsEnd: false, IsDisplay: true },
            TaAccessType.ShopLineup => ShopDataManager.GetLineup(access.id)?.Data is not { } lineup
                || !lineup.IsCloseTimeOver() && lineup.IsDisplay(),
            TaAccessType.Mission => GetMission(access.id) is not { reward_close.Length: > 0 } mission
                || mission.RewardClose > GameTimer.Now,
            _ => true,
        };

    /// <summary>The event behind a closed route if it can be run again by now, else 0.</summary>
    public static int RerunOf(Access access)
    {
        var eventId = access.Kind() switch
        {
            TaAccessType.Hunt => access.id,
            TaAccessType.Part => MasterQuestDataManager.GetEventID(PartCode.Quest(MasterQuestDataManager.GetPartCode(access.id))),
            _ => 0,
        };
        var reruns = ResponseCache.EventGetRevivalList?.revival_event.list ?? [];
        return reruns.Any(rerun => rerun.event_id == eventId && rerun.RevivalDatetime <= GameTimer.Now) ? eventId : 0;
    }

    static Mission.List? GetMission(int mission_id) =>
        ResponseCache.InfoGetMissionList?.mission.list?.FirstOrDefault(mission => mission.mission_id == mission_id);

    static bool HasRewardLeft(int missionId) =>
        ResponseCache.MetaGetData?.GetMission(missionId) is { } master
        && (
            master.mission_type != PanelMission
            || GetMission(missionId)?.order.Any(order => order.mission_status != Network.MissionStatus.Received) == true
        );
}
