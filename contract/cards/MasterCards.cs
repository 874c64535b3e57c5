namespace KITRA.Network.Response;

/// <summary>What both kinds of cards have.</summary>
public abstract class CardRow : PagedRow
{
    public int card_id;
    public string card_code = "",
        card_name = "";
    public int chara_id;

    /// <summary>Who dances and in what: character × 10000 + costume; 0 for the one that suits the map.</summary>
    public int battle_image_no;
    public string battle_image_name = "",
        skill_card_code = "";
    public int param_glutony,
        param_lust,
        param_greed,
        param_wrath,
        param_sloth,
        param_pride,
        param_envy;
    public int max_param_glutony,
        max_param_lust,
        max_param_greed,
        max_param_wrath,
        max_param_sloth,
        max_param_pride,
        max_param_envy;
    public int all_max_param_glutony,
        all_max_param_lust,
        all_max_param_greed,
        all_max_param_wrath;
    public int all_max_param_sloth,
        all_max_param_pride,
        all_max_param_envy;
    public int type_glutony,
        type_lust,
        type_greed,
        type_wrath,
        type_sloth,
        type_pride,
        type_envy;
    public int rarity,
        passive_skill_id,
        sort_no;
    public string tree_code = "",
        passive_skill_name = "";
    public int event_id,
        is_movie_still;
    public TreeReward[] tree_reward = [];

    /// <summary>The attributes at level 1: gluttony, lust, greed, wrath, sloth, pride, envy.</summary>
    public int[] Attributes() => [param_glutony, param_lust, param_greed, param_wrath, param_sloth, param_pride, param_envy];

    /// <summary>The same at the highest level.</summary>
    public int[] MaxAttributes() =>
        [max_param_glutony, max_param_lust, max_param_greed, max_param_wrath, max_param_sloth, max_param_pride, max_param_envy];

    /// <summary>A rival's card, which nobody owns, has a tree that bears nothing.</summary>
    public bool IsRival => tree_reward.Length == 0;

    public bool IsTreeReward(int treeRewardType) => tree_reward.Any(x => x.type == treeRewardType);

    public class TreeReward
    {
        public int type,
            id,
            skill_lv;
    }
}

/// <summary>Character cards.</summary>
public class MasterCharaCard : PagedTable<MasterCharaCard.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : CardRow, IMaster
    {
        static string IMaster.Table => "master_chara_card";
        int IMaster.Key => card_id;

        public int series_id,
            active_skill_id,
            active_skill_text_id;
        public string active_skill_name = "";
        public int is_anime;

        public bool IsAnim() => is_anime == 1;

        public bool IsMovieStill => is_movie_still != 0;
        public bool IsURPlus => IsAnim() || IsMovieStill && rarity == (int)Rarity.UR;

        /// <summary>Added to the rarity it ranks UR+ above UR.</summary>
        public int RarityPlusValue => IsURPlus ? 1 : 0;
    }
}

/// <summary>Memory cards.</summary>
public class MasterMemoryCard : PagedTable<MasterMemoryCard.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : CardRow, IMaster
    {
        static string IMaster.Table => "master_memory_card";
        int IMaster.Key => card_id;
    }
}

/// <summary>The pieces of which cards are made.</summary>
public class MasterFragment : PlainTable<MasterFragment.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_fragment";
        int IMaster.Key => item_id;

        public int item_id,
            card_id,
            card_type,
            need_num,
            need_money,
            sort_no;
    }
}
