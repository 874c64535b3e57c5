/*
 * Plain data for the post box: Present carries the waiting entries and PresentResult what came out
 * of them. In both, rewards are split into counted items, collection entries and a card result.
 * The arrays inside an entry start empty and can be looped over at once, while the outer lists are
 * null until filled.
 */
namespace KITRA.Network.Response;

/// <summary>Presents that wait in the post box.</summary>
public class Present : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id,
            type;
        public string title = "",
            message = "",
            sent_time = "",
            limit_time = "";
        public RewardItem[] reward_item = [];
        public int card_id,
            card_type,
            card_lv;
        public RewardCollection[] reward_collection = [];
        public int is_get;
        public CardResult card_result = new();
    }
}

/// <summary>What the received presents gave.</summary>
public class PresentResult : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public RewardItem[] reward_item = [];
        public CardResult card_result = new();
        public RewardCollection[] reward_collection = [];
    }
}
