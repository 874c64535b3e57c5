namespace GameServer;

sealed class GachaMaster : IMaster
{
    public const int Tutorial = 1,
        Event = 2,
        Rerun = 6;
    public const int Card = 2;

    public static string Table => "master_gacha";
    public int Key => gacha_id;
    public int gacha_id;
    public string gacha_code = "";
    public int gacha_type;
    public int sort_no;
    public MultipulFilterType multipul_filter_type;
    public int event_id;
    public List<Specify> specify = [];
    public List<Mode> mode = [];
    public List<Lot> lot = [];
    public List<CountReward> count_reward = [];

    public sealed class Specify
    {
        public int count;
    }

    public sealed class Mode
    {
        const int TenAtOnce = 2;
        public int mode_id;
        public int mode_type;
        public GachaModeFilterType gacha_mode_filter_type;
        public int is_free;
        public List<Cost> cost = [];
        public int max_count;

        /// <summary>Free a number of times, until the board closes.</summary>
        public bool IsCountFree => is_free == 1 && max_count > 1;
        public bool IsTen => mode_type == TenAtOnce;
        public int Draws => IsTen ? 10 : 1;
    }

    public sealed class Cost
    {
        public int item_id;
        public int need_count;
    }

    public sealed class Lot
    {
        public int lot_id;
        public int weight;
        public int lot_type;
        public int item_id;
        public int get_count;
        public int card_id;
        public int card_type;
        public int card_lv;
    }

    public sealed class CountReward
    {
        public int need_count;
        public int item_id;
        public int get_count;
        public int card_id;
        public int card_type;
        public int card_lv;
        public int collection_id;
    }
}

/// <summary>What the tables leave open about draws, from the file gacha.json.</summary>
sealed class GachaRules
{
    /// <summary>Hours until a repeating free draw is there again.</summary>
    public double free_hours = 22;

    /// <summary>Draws kept in the history.</summary>
    public int history = 100;
}
