namespace KITRA.Network.Response;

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

        public Box? GetBox(int boxId) => box.FirstOrDefault(x => x.box_id == boxId);

        public Box? GetCurrentBox() => GetBox(box_id);

        public int GetBoxNum(int boxId) => GetBox(boxId)?.box_no ?? 0;

        public int GetCurrentBoxNum() => GetBoxNum(box_id);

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
