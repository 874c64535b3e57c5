namespace KITRA.Network.Api;

/// <summary>Chooses the character of the home screen and what it wears.</summary>
public class CharacterSetCharacter : Base<CharacterSetCharacterRequest, CharacterSetCharacter.ResponseData>
{
    public override string ApiPath => "character/setCharacter";

    public class ResponseData : ApiResponseBase;
}
