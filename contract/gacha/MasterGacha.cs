namespace KITRA.Network.Response;

/// <summary>Gachas with their ways to draw and what can come out.</summary>
public class MasterGacha : PagedTable<MasterGacha.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_gacha";
        int IMaster.Key => gacha_id;

        public int gacha_id;
        public string gacha_code = "";
        public int gacha_type;
        public string gacha_name = "";
        public int sort_no,
            multipul_filter_type;
        public string message = "";
        public int event_id;
        public Specify[] specify = [];
        public Mode[] mode = [];
        public Lot[] lot = [];
        public CountReward[] count_reward = [];

        public int MultipulFilterType => multipul_filter_type;

        /// <summary>The people of the top image, who stand before it.</summary>
        public string PeoplePath => "GachaBanner/People_" + gacha_code;

        /// <summary>A small square with the face of whom the board's letters are about.</summary>
        public string FacePath => "GachaBanner/Face_" + gacha_code;

        public bool Is(GachaType gachaType) => gacha_type == (int)gachaType;

        public Lot? GetLot(int lotId) => lot.FirstOrDefault(x => x.lot_id == lotId);

        public Mode? GetMode(int modeId) => mode.FirstOrDefault(x => x.mode_id == modeId);

        public class Specify
        {
            public int count;
        }

        public class Mode
        {
            public int mode_id,
                mode_type,
                gacha_mode_filter_type,
                is_free;
            public Cost[] cost = [];
            public int max_count;

            public bool IsTen => mode_type == (int)GachaModeType.TenCount;

            /// <summary>How many letters it draws at once.</summary>
            public int Draws => IsTen ? 10 : 1;

            /// <summary>Free a number of times, until the board closes.</summary>
            public bool IsCountFree => is_free == 1 && max_count > 1;

            public class Cost
            {
                public int item_id,
                    need_count;
            }
        }

        public class Lot
        {
            public int lot_id,
                weight,
                lot_type,
                item_id,
                get_count,
                card_id,
                card_type,
                card_lv;
            public CardResult card_result = new();

            public bool IsCard => lot_type == (int)GachaLotType.Card;
        }

        public class CountReward
        {
            public int need_count,
                item_id,
                get_count,
                card_id,
                card_type,
                card_lv,
                collection_id;
        }
    }
}

/// <summary>Event gachas that draw from boxes with a fixed stock.</summary>
public class MasterBoxGacha : PagedTable<MasterBoxGacha.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public List? GetBoxGacha(int boxGachaId) => list?.FirstOrDefault(x => x.box_gacha_id == boxGachaId);

    public class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_box_gacha";
        int IMaster.Key => box_gacha_id;

        public int box_gacha_id;
        public string box_gacha_code = "",
            name = "";
        public int is_loop,
            effect_type;
        public string texture = "";
        public Cost[] cost = [];
        public Box[] box = [];

        public bool IsLoop => is_loop != 0;

        public Box? GetBox(int boxId) => box.FirstOrDefault(x => x.box_id == boxId);

        public Box.Reward? GetReward(int rewardId) => box.Select(x => x.GetReward(rewardId)).FirstOrDefault(x => x != null);

        public class Cost
        {
            public int item_id,
                need_count;
        }

        public class Box
        {
            public int box_id,
                box_no;
            public Reward[] reward = [];

            public bool ExistSpecial => reward.Any(x => x.IsSpecial);

            public Reward? GetReward(int rewardId) => reward.FirstOrDefault(x => x.reward_id == rewardId);

            public class Reward
            {
                public int reward_id,
                    is_special,
                    max_count,
                    item_id,
                    get_count,
                    card_id,
                    card_type,
                    card_lv,
                    collection_id;
                public string detail = "";

                public bool IsSpecial => is_special != 0;
            }
        }
    }
}
