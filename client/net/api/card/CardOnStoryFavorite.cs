namespace KITRA.Network.Api;

/// <summary>Likes the stories of a card.</summary>
public class CardOnStoryFavorite : Base<CardOnStoryFavorite.PostData, CardOnStoryFavorite.ResponseData>
{
    public override string ApiPath => "card/onStoryFavorite";

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase;
}
