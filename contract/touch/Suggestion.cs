/*
 * Carries a touch suggestion through its course: StartSuggestion names it, Suggestion gives the
 * words, SuggestionResult the outcome of a touch, and SuggestionSave the state to go on from.
 * There are no methods, only data. The three parts of SuggestionResult start as blank objects, so
 * their being there does not prove that something was won.
 */
namespace KITRA.Network.Response;

/// <summary>What a character may say while a suggestion runs.</summary>
public class Suggestion : ResponseBase
{
    public Word[]? word;

    public class Word
    {
        public int id,
            facial,
            action;
        public string motion = "";
        public Text[] text = [];

        public class Text
        {
            public int no;
            public string message = "";
        }
    }
}

/// <summary>What a touch brought.</summary>
public class SuggestionResult : ResponseBase
{
    public FinishResult finish_result = new();
    public RewardItem reward_item = new();
    public LastPresent last_present = new();

    public class FinishResult
    {
        public string word_code = "";
    }

    /// <summary>
    /// Hides the namespace's RewardItem inside SuggestionResult, and has other field names:
    /// reward_item_id and reward_count, not item_id and count.
    /// </summary>
    public class RewardItem
    {
        public int reward_item_id,
            reward_count;
        public string word_code = "";
    }

    public class LastPresent
    {
        public int rewaid_item_id,
            reward_count;
        public CardResult card_result = new();
        public string word_code = "";
    }
}

/// <summary>Where an interrupted suggestion goes on.</summary>
public class SuggestionSave : ResponseBase
{
    public int id,
        reaction_count,
        lp;
    public string motion = "";
    public int suggestion_status;
}

/// <summary>The suggestion that can begin now.</summary>
public class StartSuggestion : ResponseBase
{
    public int id;
}
