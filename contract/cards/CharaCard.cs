namespace KITRA.Network.Response;

/// <summary>The character cards that the player owns.</summary>
public class CharaCard : ResponseBase
{
    public List[]? list;

    public class List : OwnedCard;
}

/// <summary>The memory cards that the player owns.</summary>
public class MemoryCard : ResponseBase
{
    public List[]? list;

    public class List : OwnedCard;
}

/// <summary>A card of either kind as far as its player has brought it.</summary>
public abstract class OwnedCard
{
    public int id,
        card_id;
    public string card_code = "";
    public int level,
        max_level,
        exp,
        next_need_exp,
        rank;
    public int param_glutony,
        param_lust,
        param_greed,
        param_wrath,
        param_sloth,
        param_pride,
        param_envy;
    public int skill_level,
        unlock_progress,
        exceed_rest_num,
        max_image_no,
        image_no,
        new_flag,
        get_no;
    public string get_datetime = "";
}
