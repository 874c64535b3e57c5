namespace KITRA.Network.Api;

/// <summary>Chooses the character of the home screen and what it wears.</summary>
public class CharacterSetCharacter : Base<CharacterSetCharacter.PostData, CharacterSetCharacter.ResponseData>
{
    public override string ApiPath => "character/setCharacter";

    public class PostData : PostBase
    {
        public int character_id;
        public Collection[] collection = [];
    }

    public class Collection
    {
        public int id;
    }

    public class ResponseData : ApiResponseBase;
}
