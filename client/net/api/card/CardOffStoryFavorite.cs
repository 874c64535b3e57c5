namespace KITRA.Network.Api;

/// <summary>Takes the like back.</summary>
public class CardOffStoryFavorite : Base<CardOffStoryFavoriteRequest, CardOffStoryFavorite.ResponseData>
{
    public override string ApiPath => "card/offStoryFavorite";

    public class ResponseData : ApiResponseBase;
}
