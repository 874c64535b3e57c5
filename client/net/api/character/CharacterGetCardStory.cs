namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the library of card stories.</summary>
public class CharacterGetCardStory : Base<CharacterGetCardStory.PostData, CharacterGetCardStory.ResponseData>
{
    public override string ApiPath => "character/getCardStory";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public CardStory card_story = new();
        public Character character = new();
        public Item item = new();
    }
}
