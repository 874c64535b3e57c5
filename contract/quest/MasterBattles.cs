namespace KITRA.Network.Response;

/// <summary>The battle of each quest part that has one.</summary>
public class MasterBattleStage : PagedTable<MasterBattleStage.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_battle_stage";
        int IMaster.Key => id;

        public int id,
            cost_ap;
        public CharaIdList chara_id_list = new();
        public MemoryIdList memory_id_list = new();
        public int is_boss;
        public SinsList sins_list = new();
        public int value_lv1,
            value_lv2,
            value_lv3,
            lv3_coef;

        /// <summary>The score that brings so many stars: each has a line on the gauge.</summary>
        public long ScoreFor(int stars) =>
            stars switch
            {
                1 => value_lv1,
                2 => ScoreFor(1) + value_lv2,
                _ => ScoreFor(2) + value_lv3,
            };

        public int StarsFor(long score) =>
            score >= ScoreFor(3) ? 3
            : score >= ScoreFor(2) ? 2
            : score >= ScoreFor(1) ? 1
            : 0;

        public class CharaIdList
        {
            public List[] list = [];

            public class List
            {
                public int card_id,
                    level,
                    skill_level;
            }
        }

        public class MemoryIdList
        {
            public List[] list = [];

            public class List
            {
                public int card_id,
                    level,
                    skill_level;
            }
        }

        public class SinsList
        {
            public List[] list = [];

            public class List
            {
                public int sin;
            }
        }
    }
}

/// <summary>How much a team's main, side and other sins count, in per cent.</summary>
public class MasterBattleType : PlainTable<MasterBattleType.List>
{
    public class List
    {
        public int id,
            sin_rank_id,
            main_rate,
            sub_rate,
            other_rate;
    }
}
