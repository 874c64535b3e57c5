namespace KITRA.Network.Api;

/// <summary>Likes the stories of a card.</summary>
public class CardOnStoryFavorite : Base<CardOnStoryFavoriteRequest, CardOnStoryFavorite.ResponseData>
{
    public override string ApiPath => "card/onStoryFavorite";

    public class ResponseData : ApiResponseBase;
}
