namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches what each character can wear and show.</summary>
public class CharacterGetCollection : Base<CharacterGetCollection.PostData, CharacterGetCollection.ResponseData>
{
    public override string ApiPath => "character/getCollection";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public Collection collection = new();
        public Character character = new();
    }
}
