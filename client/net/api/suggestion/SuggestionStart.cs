namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins a suggestion.</summary>
public class SuggestionStart : Base<SuggestionStart.PostData, SuggestionStart.ResponseData>
{
    public override string ApiPath => "suggestion/start";

    public class PostData : PostBase
    {
        public int suggestion_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public SuggestionSave suggestion_save = new();
        public Suggestion suggestion = new();
        public GuerillaSale guerilla_sale = new();
    }
}
