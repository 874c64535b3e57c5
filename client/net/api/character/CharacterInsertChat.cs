namespace KITRA.Network.Api;

/// <summary>Adds a chat; nothing sends it.</summary>
public class CharacterInsertChat : Base<CharacterInsertChat.PostData, CharacterInsertChat.ResponseData>
{
    public override string ApiPath => "character/InsertChat";

    public class PostData : PostBase
    {
        public int collection_id;
    }

    public class ResponseData : ApiResponseBase;
}
