namespace KITRA.Network.Api;

/// <summary>Reports collections that the player has seen.</summary>
public class CharacterSelectCollection : Base<CharacterSelectCollection.PostData, CharacterSelectCollection.ResponseData>
{
    public override string ApiPath => "character/selectCollection";

    public class PostData : PostBase
    {
        public int collection_id;
        public Collection[] collection = [];
    }

    public class Collection
    {
        public int id;
    }

    public class ResponseData : ApiResponseBase;
}
