namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a card's values at each level.</summary>
public class CardGetLvInfo : Base<CardGetLvInfoRequest, CardGetLvInfo.ResponseData>
{
    public override string ApiPath => "card/getLvInfo";

    public class ResponseData : ApiResponseBase
    {
        public CardLv card_lv = new();
    }
}
