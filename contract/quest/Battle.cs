namespace KITRA.Network.Response;

/// <summary>How the interrupted battle was set up.</summary>
public class BattleSave : ResponseBase
{
    public int id;
    public string code = "";
    public int team_no;
    public UsedItem[] used_item = [];
    public int battle_cut;

    public class UsedItem
    {
        public int id,
            count;
    }
}

/// <summary>What a battle or a row of quick clears gave.</summary>
public class BattleResult : ResponseBase
{
    public int id;
    public string code = "";
    public List[]? list;
    public Tips.List[] tips = [];
    public Quest.List.Chapter.Mode.Campaign[] campaign = [];

    public class List
    {
        public int hunt_boost_rate;
        public Reward[] reward = [];
        public int star,
            reward_money,
            reward_rp,
            reward_exp,
            reward_rp_vip;

        public class Reward
        {
            public int id,
                count,
                special_drop_count;
        }
    }
}

/// <summary>What a battle can give.</summary>
public class BattleStage : ResponseBase
{
    public Reward reward = new();

    /// <summary>Those of the part's stories that the player has read to the end.</summary>
    public ReadScenario[] read_scenario = [];

    public class ReadScenario
    {
        public int id;
    }

    public class Reward
    {
        public List[] list = [];

        public class List
        {
            public int type,
                no,
                item_id;
        }
    }
}

/// <summary>A part whose tries were used or added to.</summary>
public class PartResult : ResponseBase
{
    public Quest.List.Chapter.Mode.Part part = new();
}
