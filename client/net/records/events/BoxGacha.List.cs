namespace KITRA.Network.Response;

using KITRA.App;

public partial class BoxGacha
{
    /// <summary>One box gacha: its boxes and how much is left in them.</summary>
    public class List
    {
        public int box_gacha_id,
            box_id,
            point;
        public string start = "",
            end = "";
        public Box[] box = [];
        public DateTime Start
        {
            get => start.ToDateTime();
            set => start = value.ToDateText();
        }
        public DateTime End
        {
            get => end.ToDateTime();
            set => end = value.ToDateText();
        }

        MasterBoxGacha.List? master;

        public MasterBoxGacha.List? Master => master ??= ResponseCache.MetaGetData?.GetBoxGacha(box_gacha_id);

        public void Reset() => master = null;

        public bool IsInPeriod => Period.IsOpen(start, end, GameTimer.Now);

        public Box? GetBox(int boxId) => box.FirstOrDefault(x => x.box_id == boxId);

        public Box? GetCurrentBox() => GetBox(box_id);

        public int GetBoxNum(int boxId) => GetBox(boxId)?.box_no ?? 0;

        public int GetCurrentBoxNum() => GetBoxNum(box_id);

        public int GetCurrentRemainingNum() => GetBoxRemainingNum(box_id);

        public int GetBoxRemainingNum(int boxId)
        {
            if (GetBox(boxId) is not { } drawn || Master?.GetBox(boxId) is not { } full)
                return 0;
            return drawn.reward.Sum(x => full.GetReward(x.reward_id) is { } reward ? reward.max_count - x.get_count : 0);
        }

        /// <summary>What is left in the current box and all that follow it.</summary>
        public int GetAllRemainingCount()
        {
            var current = Array.FindIndex(box, x => x.box_id == box_id);
            return current < 0 ? 0 : box.Skip(current).Sum(x => GetBoxRemainingNum(x.box_id));
        }

        /// <summary>How many were drawn from a box, and how many it held.</summary>
        public void GetBoxExecutionCount(int boxId, out int nowCount, out int totalCount)
        {
            var rewards = GetBox(boxId)?.reward ?? [];
            nowCount = rewards.Sum(x => x.get_count);
            totalCount = rewards.Sum(x => Master?.GetReward(x.reward_id)?.max_count ?? 0);
        }

        public class Box
        {
            public int box_id,
                box_no;
            public Reward[] reward = [];

            public class Reward
            {
                public int reward_id,
                    get_count;
            }
        }
    }
}
