using System.Text.Json;
using System.Text.Json.Serialization;

namespace GameServer;

/// <summary>The columns of the master tables that the rules read; clients get all of them.</summary>
sealed class ItemMaster : IMaster
{
    public static string Table => "master_item";
    public int Key => item_id;
    public int item_id;
    public int item_type;
}

/// <summary>A card of either kind.</summary>
abstract class CardMaster
{
    public int card_id;
    public string card_code = "";
    public int chara_id;
    public int rarity;
    public int event_id;

    /// <summary>Not 0 for a rival with a face, whose card nobody owns.</summary>
    public int battle_image_no;
    public string tree_code = "";
    public int is_anime;
    public int is_movie_still;
    public List<TreeReward> tree_reward = [];
    public int Key => card_id;

    /// <summary>The attribute columns: param_pride, max_param_pride and so on.</summary>
    [JsonExtensionData]
    public Dictionary<string, JsonElement> Rest { get; set; } = [];

    public int Number(string column) =>
        Rest.TryGetValue(column, out var value) && value.ValueKind == JsonValueKind.Number ? value.GetInt32() : 0;

    /// <summary>The attribute in which the card is strongest.</summary>
    [JsonIgnore]
    public int MainSin => Sins.Numbers[Enumerable.Range(0, Sins.Names.Length).MaxBy(i => Number("max_param_" + Sins.Names[i]))];

    public sealed class TreeReward
    {
        public int type;
        public int id;
    }
}

sealed class CharaCardMaster : CardMaster, IMaster
{
    public static string Table => "master_chara_card";
}

sealed class MemoryCardMaster : CardMaster, IMaster
{
    public static string Table => "master_memory_card";
}

sealed class FragmentMaster : IMaster
{
    public static string Table => "master_fragment";
    public int Key => item_id;
    public int item_id;
    public int card_id;
    public int card_type;
    public int need_num;
    public int need_money;
}

sealed class CharacterMaster : IMaster
{
    public static string Table => "master_character";
    public int Key => character_id;
    public int character_id;
    public int no;
    public int type;
    public string title = "";

    /// <summary>Only students have lines for the home screen; the others are staff.</summary>
    public bool IsStudent => type == 1;
}

sealed class MovieStillMaster : IMaster
{
    public static string Table => "master_movie_still";
    public int Key => collection_id;
    public int collection_id;
    public int movie_still_type;
}

sealed class CollectionMaster : IMaster
{
    public static string Table => "master_collection";
    public int Key => collection_id;
    public int collection_id;
    public int collection_type;
    public int card_id;
    public int card_type;
    public string release_datetime = "";
    public string close_datetime = "";
    public List<Character> characters = [];

    public sealed class Character
    {
        public int chara_id;
    }
}

sealed class EventMaster : IMaster
{
    public static string Table => "master_event";
    public int Key => id;
    public int id;
    public int type;
    public int character_id;
    public string title = "";
    public string icon = "";

    /// <summary>When it comes round again; empty if it does not.</summary>
    public string next_start = "";
    public string start = "";
    public string end = "";
}

/// <summary>A step of a level curve; which of the fields it fills depends on the table.</summary>
sealed class LevelRow
{
    public int lv;
    public int ll;
    public int need_exp;
    public int max_ap;
}
