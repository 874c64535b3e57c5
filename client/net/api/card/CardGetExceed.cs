namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a card's level caps.</summary>
public class CardGetExceed : Base<CardGetExceedRequest, CardGetExceed.ResponseData>
{
    public override string ApiPath => "card/getExceed";

    public class ResponseData : ApiResponseBase
    {
        public CardExceed card_exceed = new();
        public Item item = new();
        public TargetAccess target_access = new();
    }
}
