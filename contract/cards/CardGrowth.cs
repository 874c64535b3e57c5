namespace KITRA.Network.Response;

/// <summary>The level caps of a card, one after the other.</summary>
public class CardExceed : ResponseBase
{
    public int is_open,
        card_id,
        pin_position;
    public Exceed[] exceed = [];

    public Exceed? GetCurrentExceed() => exceed.FirstOrDefault(x => x.exceed_id == pin_position);

    public class Exceed
    {
        public int exceed_id,
            max_level,
            need_level,
            money;
        public Cost[] cost = [];
        public int unlock_status;

        public bool UnlockStatusIs(UnlockStatus status) => unlock_status == (int)status;

        public class Cost
        {
            public int cost_no,
                item_id,
                need_count;
        }
    }
}

/// <summary>The nodes by which a card grows.</summary>
public class CardTree : ResponseBase
{
    public int is_open,
        card_id,
        pin_position;
    public Tree[] tree = [];

    public class Tree
    {
        public int node_id,
            node_no,
            node_type,
            need_level,
            need_skill_level,
            money;
        public Cost[] cost = [];
        public Reward[] reward = [];
        public int collection_id;
        public SinBonus[] sin_bonus = [];
        public int unlock_status;

        public class Cost
        {
            public int item_id,
                need_count;
        }

        public class Reward
        {
            public int item_id,
                get_count;
        }

        public class SinBonus
        {
            public int sin,
                bonus_count;
        }
    }
}

/// <summary>A card's values at each level.</summary>
public class CardLv : ResponseBase
{
    public List[]? list;

    public List? Get(int lv) => list?.FirstOrDefault(x => x.lv == lv);

    public class List
    {
        public int lv;
        public int param_glutony,
            param_lust,
            param_greed,
            param_wrath,
            param_sloth,
            param_pride,
            param_envy;
    }
}

/// <summary>Which page of the owned cards this is.</summary>
public class CardPage : ResponseBase
{
    public int current,
        max_page_no;
}

/// <summary>The card made from fragments.</summary>
public class ComposeResult : ResponseBase
{
    public int result_type;
    public CardResult card_result = new();
}
