namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a card's level caps.</summary>
public class CardGetExceed : Base<CardGetExceed.PostData, CardGetExceed.ResponseData>
{
    public override string ApiPath => "card/getExceed";

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public CardExceed card_exceed = new();
        public Item item = new();
        public TargetAccess target_access = new();
    }
}
