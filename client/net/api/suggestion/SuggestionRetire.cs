namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a suggestion unfinished.</summary>
public class SuggestionRetire : Base<SuggestionRetire.PostData, SuggestionRetire.ResponseData>
{
    public override string ApiPath => "suggestion/retire";

    public class PostData : PostBase
    {
        public int suggestion_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public SuggestionSave suggestion_save = new();
    }
}
