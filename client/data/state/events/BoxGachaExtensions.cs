/*
 * Gives the box gacha rows their times and counts what has been drawn and what is left. The
 * player's row knows only the counts drawn, so the sizes come from the master row, matched by box
 * id and reward id.
 */
namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class BoxGachaExtensions
{
    extension(BoxGacha.Text row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        public bool IsInPeriod => Period.IsOpen(row.start, row.end, GameTimer.Now);
    }

    extension(BoxGacha.List row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        public MasterBoxGacha.List? Master => ResponseCache.MetaGetData?.GetBoxGacha(row.box_gacha_id);

        public bool IsInPeriod => Period.IsOpen(row.start, row.end, GameTimer.Now);

        public int GetCurrentRemainingNum() => row.GetBoxRemainingNum(row.box_id);

        public int GetBoxRemainingNum(int boxId)
        {
            if (row.GetBox(boxId) is not { } drawn || row.Master?.GetBox(boxId) is not { } full)
                return 0;
            // A reward with a max_count of 10 and a get_count of 3 adds 7; one without a master
            // row adds 0.
            return drawn.reward.Sum(x => full.GetReward(x.reward_id) is { } reward ? reward.max_count - x.get_count : 0);
        }

        /// <summary>What is left in the current box and all that follow it.</summary>
        public int GetAllRemainingCount()
        {
            // What follows is decided by the order of the array, not by the size of the ids. A
            // current box that is not in it gives 0.
            var current = Array.FindIndex(row.box, x => x.box_id == row.box_id);
            return current < 0 ? 0 : row.box.Skip(current).Sum(x => row.GetBoxRemainingNum(x.box_id));
        }

        /// <summary>How many were drawn from a box, and how many it held.</summary>
        public void GetBoxExecutionCount(int boxId, out int nowCount, out int totalCount)
        {
            var rewards = row.GetBox(boxId)?.reward ?? [];
            nowCount = rewards.Sum(x => x.get_count);
            // Without master data the total is 0, while nowCount still shows the draws.
            totalCount = rewards.Sum(x => row.Master?.GetReward(x.reward_id)?.max_count ?? 0);
        }
    }
}
