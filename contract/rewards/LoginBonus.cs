/*
 * Holds the running login bonuses with their texts, colours and rewards, and the results of
 * receiving them. Whether something is left today is found from the bottom up: Reward carries
 * is_get, IsGetToday matches the rewards against get_no, and IsExist asks the bonuses in turn.
 * These answers are worked out on each read and stored nowhere, so they follow the fields.
 * HuntEventRewardResult reuses the entry type of LoginBonusResult, so a change to it reaches both
 * results.
 */
namespace KITRA.Network.Response;

/// <summary>The login bonuses that run for the player.</summary>
public class LoginBonus : ResponseBase
{
    public List[]? list;

    /// <summary>Whether one of them still gives something today.</summary>
    public bool IsExist => list?.Any(x => x is { IsGetToday: true }) ?? false;

    public class List
    {
        public int login_bonus_id;
        public string login_bonus_code = "";
        public int login_bonus_type,
            sort_no;
        public string release = "",
            close = "",
            title = "";
        public int login_count,
            get_no,
            is_character_valid,
            character_id,
            costume_id;
        public string background_image = "",
            background_pattern_image = "";
        public int background_effect;
        public string icon_outline_image = "",
            rich_icon_outline_image = "";
        public int effect_type;
        public string texture = "",
            title_image = "";
        public string text_period_color = "",
            text_no_color = "",
            text_no_outline_color = "",
            text_num_color = "",
            text_num_outline_color = "";
        public Message[] message = [];
        public int scenario_id,
            is_scenario_clear;
        public Reward[] reward = [];

        /// <summary>
        /// Looks for a reward with the current number that is not yet received: with get_no 3,
        /// reward 3 gives true while its is_get is 0 and false once it is 1. An empty reward array
        /// gives false.
        /// </summary>
        public bool IsGetToday => reward.Any(x => x.reward_no == get_no && x.is_get == 0);
        public bool IsStart => get_no > 0;
        /// <summary>
        /// Needs both a positive effect_type and a texture name; one without the other leaves the
        /// effect off.
        /// </summary>
        public bool IsBgEffectOn => effect_type >= 1 && texture != "";

        public class Message
        {
            public int motion_type;
            public string voice_code = "";
            public int message_no;
            public string message_text = "";
        }

        public class Reward
        {
            public int reward_no;
            public RewardItem[] reward_item = [];
            public int card_id,
                card_type,
                card_lv;
            public CardResult card_result = new();
            public int collection_id;
            public RewardCollection[] reward_collection = [];
            public int is_get,
                is_rich;

            /// <summary>
            /// Only 1 counts as received, whereas IsGetToday asks for exactly 0, so another value
            /// would satisfy neither.
            /// </summary>
            public bool IsGet => is_get == 1;
            public bool IsRich => is_rich == 1;
        }
    }
}

/// <summary>What a received login bonus gave.</summary>
public class LoginBonusResult : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int item_id,
            get_count;
        public CardResult card_result = new();
        public int collection_id;
    }
}

/// <summary>How receiving hunt rewards went, 2 meaning too late, and what they gave.</summary>
public class HuntEventRewardResult : ResponseBase
{
    public int status;
    /// <summary>
    /// Starts empty rather than null, unlike list in LoginBonusResult, so a result that brings only
    /// a status still has an array here.
    /// </summary>
    public LoginBonusResult.List[] list = [];
}
