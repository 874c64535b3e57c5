/*
 * Sends suggestion/retire and receives the suggestion's save data, with no result or item block.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a suggestion unfinished.</summary>
public class SuggestionRetire : Base<SuggestionRetireRequest, SuggestionRetire.ResponseData>
{
    public override string ApiPath => "suggestion/retire";

    public class ResponseData : ApiResponseBase
    {
        public SuggestionSave suggestion_save = new();
    }
}
