namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the library of card stories.</summary>
public class CharacterGetCardStory : Base<PostBase, CharacterGetCardStory.ResponseData>
{
    public override string ApiPath => "character/getCardStory";

    public class ResponseData : ApiResponseBase
    {
        public Character character = new();
        public Item item = new();
        public CardStory card_story = new();
    }
}
