namespace KITRA.Network.Api;

/// <summary>Adds a chat; nothing sends it.</summary>
public class CharacterInsertChat : Base<CharacterInsertChatRequest, CharacterInsertChat.ResponseData>
{
    public override string ApiPath => "character/InsertChat";

    public class ResponseData : ApiResponseBase;
}
