namespace KITRA.Network.Api;

/// <summary>Dresses a character with one thing.</summary>
public class CharacterSetCollection : Base<CharacterSetCollection.PostData, CharacterSetCollection.ResponseData>
{
    public override string ApiPath => "character/setCollection";

    public class PostData : PostBase
    {
        public int character_id,
            collection_id;
    }

    public class ResponseData : ApiResponseBase;
}
