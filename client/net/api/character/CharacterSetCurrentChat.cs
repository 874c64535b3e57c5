namespace KITRA.Network.Api;

/// <summary>Moves chat rooms to a new chat.</summary>
public class CharacterSetCurrentChat : Base<CharacterSetCurrentChatRequest, CharacterSetCurrentChat.ResponseData>
{
    public override string ApiPath => "character/setCurrentChat";

    public class ResponseData : ApiResponseBase;
}
