namespace KITRA.SceneMission;

using System.Diagnostics.CodeAnalysis;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Analytics = KITRA.Util.Ad.Event.Manager;

// What a claim brings, worked out without the server.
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

    /// <summary>Marks the orders as received in the cached list and answers as the server will.</summary>
    public static InfoReceiveMission.ResponseData UpdateMissionAndCreateReceiveMissionResponse(int[] orderIds)
    {
        var result = new InfoReceiveMission.ResponseData();
        var rewards = new List<MissionResult.List>();
        var touched = new Dictionary<Mission.List, MasterMission.Tab.Mission>();
        foreach (var id in orderIds)
        {
            if (!GetMasterMissionOrder(id, out var mission, out var master) || !GetMissionList(id, out var entry, out var order))
                continue;
            order.mission_status = MissionStatus.Received;
            var isWindow = mission.Kind() == MissionType.TotalCardReward;
            if (!isWindow)
                touched[entry] = mission;
            var isLast = isWindow && master == mission.order[^1] ? 1 : 0;
            result.mission_result.reward_rp += master.reward_rp;
            rewards.AddRange(
                master.reward_item.Select(item => new MissionResult.List
                {
                    item_id = item.item_id,
                    get_count = item.count,
                    is_last = isLast,
                })
            );
            AddPrizes(
                master.card_id,
                master.card_type,
                master.lv,
                [master.collection_id, .. master.reward_collection.Select(one => one.collection_id)],
                isLast
            );
        }
        foreach (var (entry, mission) in touched)
        {
            if (entry.IsComplete())
                AddPrizes(mission.card_id, mission.card_type, mission.card_lv, [mission.collection_id], 1);
            if (mission.Kind() == MissionType.Daily)
                UpdateCounters(entry, mission);
        }
        result.user.list = UserManager.GetCurrentUser() is { } user ? [WithExp(user, result.mission_result.reward_rp)] : [];
        result.mission_result.list = [.. rewards];
        return result;

        void AddPrizes(int cardId, int cardType, int level, int[] collectionIds, int isLast)
        {
            if (cardId != 0)
                rewards.Add(
                    new()
                    {
                        card_result =
                        {
                            card_id = cardId,
                            card_type = cardType,
                            card_lv = level,
                        },
                        is_last = isLast,
                    }
                );
            rewards.AddRange(
                collectionIds.Where(id => id != 0).Select(id => new MissionResult.List { collection_id = id, is_last = isLast })
            );
        }
    }

    static void UpdateCounters(Mission.List entry, MasterMission.Tab.Mission mission)
    {
        var orders = entry
            .order.Join(
                mission.order,
                row => row.order_id,
                master => master.order_id,
                (row, master) => (Row: row, Master: master)
            )
            .ToList();
        var received = orders.Count(order => !order.Master.IsCounter() && order.Row.mission_status == MissionStatus.Received);
        foreach (var (row, master) in orders.Where(order => order.Master.IsCounter()))
        {
            // The tab's badge counts only orders whose progress has reached the need.
            row.progress_value = received;
            if (row.mission_status == MissionStatus.InProgress && master.need_value <= received)
                row.mission_status = MissionStatus.Receivable;
        }
    }

    static User.List WithExp(User.List before, int rp)
    {
        var user = Json.Read<User.List>(Json.Write(before));
        user.rp += rp;
        if (ResponseCache.MetaGetData?.master_player_lv.GetByRp(user.rp) is not { } level || level.lv <= user.level)
            return user;
        user.level = level.lv;
        user.max_ap =
            level.max_ap + (user.is_vip == 1 ? ServerSettingManager.Get(ServerSettingType.SubscriptionBonusAp)?.value ?? 0 : 0);
        return user;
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
