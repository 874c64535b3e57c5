/*
 * Holds the master tables of the weekly quests, their orders and places, and of the part-time
 * jobs. All four build on PlainTable, and their rows give table name and key through IMaster. A
 * quest row carries a location_id, which is the key of MasterLocation. MasterJob alone has data
 * beside its rows, and so it alone overrides TakeExtras.
 */
namespace KITRA.Network.Response;

/// <summary>Weekly quests.</summary>
public class MasterWeekQuest : PlainTable<MasterWeekQuest.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_week_quest";
        int IMaster.Key => week_quest_id;

        public int week_quest_id,
            week_no,
            location_id,
            difficulty_type;
        public Reward[] reward = [];

        /// <summary>
        /// Names the item without a count; counts come only with the Reward of WeekQuestResult.
        /// </summary>
        public class Reward
        {
            public int item_id;
        }
    }
}

/// <summary>Orders of the weekly quests.</summary>
public class MasterOrder : PlainTable<MasterOrder.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_order";
        int IMaster.Key => order_id;

        public int order_id;
        public string order_code = "",
            title = "";

        /// <summary>
        /// The code goes in as it stands: abc gives WeekQuest/icon_order_abc_L.png, and the path
        /// below gives WeekQuest/icon_order_sp_abc_L.png.
        /// </summary>
        public string IconPathL_Normal => $"WeekQuest/icon_order_{order_code}_L.png";
        public string IconPathL_Sp => $"WeekQuest/icon_order_sp_{order_code}_L.png";
    }
}

/// <summary>Places of the weekly quests.</summary>
public class MasterLocation : PlainTable<MasterLocation.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_location";
        int IMaster.Key => location_id;

        public int location_id;
        public string location_code = "",
            title = "";
    }
}

/// <summary>Part-time jobs, and the places to send characters from.</summary>
public class MasterJob : PlainTable<MasterJob.List>
{
    public Columns[]? columns;

    /// <summary>
    /// Without this the columns would not follow the newer table, as they are no rows. They are
    /// replaced whole, also with null, and the cast throws unless newer is a MasterJob.
    /// </summary>
    protected override void TakeExtras(MasterTable newer) => columns = ((MasterJob)newer).columns;

    public class Columns
    {
        public int no,
            need_lv,
            need_count,
            is_vip;
    }

    public class List : IMaster
    {
        static string IMaster.Table => "master_job";
        int IMaster.Key => job_id;

        public int job_id;
        public string job_title = "",
            job_code = "",
            detail = "";
        public int reward_money,
            need_sec;
        /// <summary>
        /// This is the namespace's RewardItem with item_id and count, since MasterJob declares none
        /// of its own.
        /// </summary>
        public RewardItem[] reward_item = [];
        public int max_character_count;
        public NeedJob[] need_job = [];
        public NeedScenaro[] need_scenaro = [];
        public Character[] character = [];

        public class NeedJob
        {
            public int job_id,
                need_count;
        }

        public class NeedScenaro
        {
            public int scenario_id;
        }

        public class Character
        {
            public int character_id,
                is_good;
        }
    }
}
