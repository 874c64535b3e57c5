namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class SuggestionRetireRequest : PostBase
{
    public int suggestion_id;
}

public class SuggestionStartRequest : PostBase
{
    public int suggestion_id;
}

public class SuggestionTouchRequest : PostBase
{
    public int suggestion_id,
        input_type,
        parts_type,
        item_id,
        ll;
    public string motion = "";
}
