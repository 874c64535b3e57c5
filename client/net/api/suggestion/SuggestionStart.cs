/*
 * Sends suggestion/start and receives the suggestion with its save data, plus item and character
 * data and any surprise sales in guerilla_sale.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins a suggestion.</summary>
public class SuggestionStart : Base<SuggestionStartRequest, SuggestionStart.ResponseData>
{
    public override string ApiPath => "suggestion/start";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public SuggestionSave suggestion_save = new();
        public Suggestion suggestion = new();
        public GuerillaSale guerilla_sale = new();
    }
}
