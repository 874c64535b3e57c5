namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches what each character can wear and show.</summary>
public class CharacterGetCollection : Base<PostBase, CharacterGetCollection.ResponseData>
{
    public override string ApiPath => "character/getCollection";

    public class ResponseData : ApiResponseBase
    {
        public Collection collection = new();
        public Character character = new();
    }
}
