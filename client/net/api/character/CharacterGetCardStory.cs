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

        // Cached last: without the bonds and keys, stories that were open all along would be announced as new.
        public CardStory card_story = new();
    }
}
