namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the chat rooms.</summary>
public class CharacterGetChat : Base<PostBase, CharacterGetChat.ResponseData>
{
    public override string ApiPath => "character/getChat";

    public class ResponseData : ApiResponseBase
    {
        public Chat chat = new();
        public Character character = new();
        public Item item = new();
    }
}
