namespace KITRA.SceneMission;

using System.Diagnostics.CodeAnalysis;
using KITRA.Common.Item;
using KITRA.Network.Response;
using Analytics = KITRA.Util.Ad.Event.Manager;

// Finding an order in the master data and in the player's list.
public sealed partial class SceneMission
{
    public static bool GetMasterMissionOrder(
        int orderId,
        [NotNullWhen(true)] out MasterMission.Tab.Mission? mission,
        [NotNullWhen(true)] out MasterMission.Tab.Mission.Order? order
    )
    {
        (mission, order) = MissionRecords
            .MasterTabs.SelectMany(tab => tab.mission)
            .Select(one => (one, Order: Array.Find(one.order, row => row.order_id == orderId)))
            .FirstOrDefault(pair => pair.Order != null);
        return order != null;
    }

    public static bool GetMissionList(
        int orderId,
        [NotNullWhen(true)] out Mission.List? missionList,
        [NotNullWhen(true)] out Mission.List.Order? order
    )
    {
        (missionList, order) = (ResponseCache.InfoGetMissionList?.mission.list ?? [])
            .Select(entry => (entry, Order: Array.Find(entry.order, row => row.order_id == orderId)))
            .FirstOrDefault(pair => pair.Order != null);
        return order != null;
    }

    public static int GetMissionIdFromOrderIds(int[] orderIds) =>
        MissionRecords
            .MasterTabs.SelectMany(tab => tab.mission)
            .FirstOrDefault(mission => mission.order.Any(order => orderIds.Contains(order.order_id)))
            ?.mission_id
        ?? 0;

    public static string? NameOf(MissionResult.List reward)
    {
        var master = ResponseCache.MetaGetData;
        var card = reward.card_result;
        return reward.item_id > 0 ? CountText.Title(reward.item_id, reward.get_count)
            : card.card_id < 1 ? CollectionIcons.TitleOf(reward.collection_id)
            : card.card_type == (int)CardType.Character ? master?.GetCharaCard(card.card_id)?.card_name
            : master?.GetMemoryCard(card.card_id)?.card_name;
    }

    public static void SendEvent(int[] orderIds, MissionResult missionResult)
    {
        foreach (var reward in missionResult.list ?? [])
            if (reward.card_result.card_id > 0)
                Analytics.GetCard(reward.card_result.card_id);
        if (missionResult.is_ok != 1)
            return;
        foreach (var tab in MissionRecords.MasterTabs)
        foreach (var mission in tab.mission)
        foreach (var id in orderIds.Where(id => mission.order.Any(order => order.order_id == id)))
        {
            if (tab.Kind() == MissionTabType.Beginner)
                Analytics.ReceiveMission_Beginenr(id);
            Action<int>? send = mission.Kind() switch
            {
                MissionType.Panel => Analytics.ReceiveMission_Panel,
                MissionType.Daily => Analytics.ReceiveMission_Daily,
                MissionType.Chain => Analytics.ReceiveMission_Continuation,
                MissionType.Chara => Analytics.ReceiveMission_Chara,
                MissionType.TotalCardReward or MissionType.TotalList => Analytics.ReceiveMission_Event,
                _ => null,
            };
            send?.Invoke(id);
        }
    }
}
