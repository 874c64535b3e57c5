namespace KITRA.Network.Response;

public partial class MasterQuest
{
    public partial class List
    {
        public partial class Chapter
        {
            /// <summary>One map of a chapter.</summary>
            public class Mode
            {
                const int StarsOfBattle = 3,
                    FreeCurrency = 3;

                public int mode_type,
                    limit_count,
                    battle_type,
                    battle_cut_rate,
                    vip_battle_cut_rate;
                public string csv = "";
                public Part[] part = [];

                public int canGetStar { get; private set; }
                public int[]? lastPartIDs { get; private set; }

                public bool IsNullOrEmpty() => part.Length == 0;

                public Part? Get(int partID) => part.FirstOrDefault(x => x.id == partID);

                /// <summary>The item that opens nodes of this map, -1 when none does.</summary>
                public int getUnlockItemID() =>
                    part.FirstOrDefault(x => x.IsUnlockItem)?.unlock_item.FirstOrDefault(x => x.item_id != FreeCurrency)?.item_id
                    ?? -1;

                public void Derive()
                {
                    if (IsNullOrEmpty())
                        return;
                    canGetStar =
                        StarsOfBattle * part.Count(x => (PartType)x.part_type is PartType.BATTLE_NORMAL or PartType.BATTLE_BOSS);
                    if (part.FirstOrDefault(x => x.part_type == (int)PartType.CHAPTER_NEXT) is { } next)
                        lastPartIDs = [next.prev_id_1, next.prev_id_2, next.prev_id_3];
                }

                /// <summary>One node of the map.</summary>
                public class Part
                {
                    public int id,
                        code;
                    public string part_code = "";
                    public int part_csv_code;
                    public string part_name = "";

                    /// <summary>What a duel is about, in a line; encores have none.</summary>
                    public string part_bill = "";

                    /// <summary>What its signpost says, where the player chooses between ways; else empty.</summary>
                    public string part_sign = "";
                    public int part_type,
                        image_no;
                    public float pos_x,
                        pos_y;
                    public int prev_id_1,
                        prev_id_2,
                        prev_id_3;
                    public Scenario[] scenario = [];
                    public int need_star;
                    public UnlockItem[] unlock_item = [];

                    public bool IsPlayable =>
                        (PartType)part_type is PartType.BATTLE_NORMAL or PartType.BATTLE_BOSS or PartType.SCENARIO;

                    /// <summary>The nodes that lead here.</summary>
                    public IEnumerable<int> Before => new[] { prev_id_1, prev_id_2, prev_id_3 }.Where(id => id > 0);

                    public bool IsUnlockItem => unlock_item.Length > 0;

                    public bool IsHaveNeedStar(int haveStar) => haveStar >= need_star;

                    public class Scenario
                    {
                        public int id,
                            no;
                    }

                    public class UnlockItem
                    {
                        public int item_id,
                            count;
                    }
                }
            }
        }
    }
}
