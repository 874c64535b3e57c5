namespace KITRA.Network.Api;

/// <summary>Takes the like back.</summary>
public class CardOffStoryFavorite : Base<CardOffStoryFavorite.PostData, CardOffStoryFavorite.ResponseData>
{
    public override string ApiPath => "card/offStoryFavorite";

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase;
}
