namespace KITRA.SceneMission;

using KITRA.Network.Response;

public sealed partial class MissionDataController
{
    /// <summary>One mission with its rows in display order.</summary>
    public sealed class MissionDataList(Mission.List? entry)
    {
        const int CoopRows = 5;

        List<MissionData>? rows;

        public Mission.List? missionList { get; private set; } = entry;

        public MasterMission.Tab.Mission? master_mission =>
            field ??= missionList == null ? null : ResponseCache.MetaGetData?.GetMission(missionList.mission_id);

        public List<MissionData> missionDatas => rows ?? SetData();

        public List<MissionData> SetData()
        {
            rows = [];
            Merge(missionList);
            return rows;
        }

        public void AddSetData(MissionDataList? other)
        {
            if (other == null)
                return;
            Merge(other.missionList);
            missionList = other.missionList;
        }

        /// <summary>Receivable rows first, then open ones, then received; counter orders keep their place.</summary>
        public static int sort(MissionData a, MissionData b)
        {
            if (a.firstStatus != b.firstStatus && !a.master_mission.IsCounter() && !b.master_mission.IsCounter())
                return Weight(a.firstStatus) - Weight(b.firstStatus);
            return a.master_mission.sort_no == b.master_mission.sort_no
                ? b.OrderId - a.OrderId
                : a.master_mission.sort_no - b.master_mission.sort_no;
        }

        static int Weight(int status) =>
            status switch
            {
                MissionStatus.Receivable => 1,
                MissionStatus.InProgress => 2,
                MissionStatus.Received => 3,
                _ => 10,
            };

        void Merge(Mission.List? newer)
        {
            var list = missionDatas;
            foreach (var order in newer?.order ?? [])
            {
                if (list.Find(row => row.OrderId == order.order_id) is { } known)
                {
                    known.Set(order);
                    continue;
                }
                if (!SceneMission.GetMasterMissionOrder(order.order_id, out _, out var master))
                    continue;
                // Orders that share a sort_no are steps of one line, of which only the latest is shown.
                if (list.Find(row => row.master_mission.sort_no == master.sort_no) is { } step)
                {
                    if (step.OrderId > order.order_id)
                        continue;
                    list.Remove(step);
                }
                list.Add(new(newer!.mission_id, order, master));
            }
            Arrange(list);
        }

        void Arrange(List<MissionData> list)
        {
            switch (master_mission?.Kind())
            {
                case MissionType.Panel or MissionType.TotalCardReward:
                    break;
                case MissionType.Cooperation:
                    rows = [.. list.OrderByDescending(row => row.master_mission.need_value).Take(CoopRows)];
                    break;
                default:
                    // The comparison is no total order once counter orders are among the rows, which List.Sort may reject.
                    for (var i = 1; i < list.Count; i++)
                    for (var j = i; j > 0 && sort(list[j - 1], list[j]) > 0; j--)
                        (list[j - 1], list[j]) = (list[j], list[j - 1]);
                    break;
            }
        }
    }

    /// <summary>One order of the player with its master row.</summary>
    public sealed class MissionData(int missionId, Mission.List.Order order, MasterMission.Tab.Mission.Order master)
    {
        public int mission_id => missionId;
        public Mission.List.Order mission { get; private set; } = order;
        public MasterMission.Tab.Mission.Order master_mission => master;

        /// <summary>What the row is sorted by: a claim does not change it, so that the row keeps its place.</summary>
        public int firstStatus { get; private set; } = order.mission_status;

        public int OrderId => mission.order_id;
        public int Status => mission.mission_status;

        /// <summary>The server has been asked for its reward and has not answered yet.</summary>
        public bool IsAsked => MissionApiManager.loadingOrderId.Contains(OrderId);
        public bool IsClaimable => Status == MissionStatus.Receivable && !IsAsked && mission.progress_value >= master.need_value;

        public void Set(Mission.List.Order order)
        {
            mission = order;
            if (firstStatus == MissionStatus.InProgress && Status == MissionStatus.Receivable)
                firstStatus = Status;
        }
    }
}
