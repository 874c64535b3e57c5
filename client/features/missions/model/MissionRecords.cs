namespace KITRA.SceneMission;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>Questions that several screens ask of the mission records.</summary>
public static class MissionRecords
{
    const int CounterOrder = 3,
        Ended = 2;

    public static MasterMission.Tab[] MasterTabs => ResponseCache.MetaGetData?.master_mission.tab ?? [];

    /// <summary>Event tabs stay away until the first evening's last duel is won.</summary>
    public static bool IsSkipEventTabs =>
        QuestClearDataManager.GetNowModeClearInfo(MasterQuestDataManager.GetPartID_Tutorial23_20()) is { is_clear: not 1 };

    public static MissionType Kind(this MasterMission.Tab.Mission mission) => (MissionType)mission.mission_type;

    public static MissionTabType Kind(this MasterMission.Tab tab) => (MissionTabType)tab.tab_type;

    /// <summary>A daily order that counts the other orders received.</summary>
    public static bool IsCounter(this MasterMission.Tab.Mission.Order order) => order.order_type == CounterOrder;

    public static bool HasCard(this MasterMission.Tab.Mission.Order order) =>
        order.card_id > 0 && (CardType)order.card_type is CardType.Character or CardType.Memory;

    public static bool IsComplete(this Mission.List entry) =>
        entry.order.All(order => order.mission_status == MissionStatus.Received);

    /// <summary>When its orders can no longer be worked on; an empty date means never.</summary>
    public static DateTime PlayEnd(this Mission.List entry) =>
        entry.status == Ended ? DateTime.MinValue
        : entry.close == "" ? DateTime.MaxValue
        : entry.Close;

    public static bool IsRewardClosed(this Mission.List entry) => entry.reward_close != "" && entry.RewardClose <= GameTimer.Now;

    /// <summary>A page is locked while the one before it has an order that is not received.</summary>
    public static bool IsLockedPage(this MasterMission.Tab tab, int missionId, Func<int, Mission.List?> entryOf)
    {
        var index = Array.FindIndex(tab.mission, mission => mission.mission_id == missionId);
        return index > 0
            && tab.mission[index].Kind() == MissionType.Panel
            && entryOf(tab.mission[index - 1].mission_id)?.IsComplete() == false;
    }

    /// <summary>Badges count only what the player can reach: no locked page, no co-op mission before joining.</summary>
    public static bool CountsForBadge(
        this MasterMission.Tab tab,
        MasterMission.Tab.Mission mission,
        Func<int, Mission.List?> entryOf
    ) =>
        entryOf(mission.mission_id) is { } entry
        && (mission.Kind() != MissionType.Cooperation || entry.is_join != 0)
        && !tab.IsLockedPage(mission.mission_id, entryOf);

    public static bool IsFragment(int itemId) => ResponseCache.GetMasterItem(itemId)?.item_type == (int)ItemType.CardFragment;
}
