namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a card's values at each level.</summary>
public class CardGetLvInfo : Base<CardGetLvInfo.PostData, CardGetLvInfo.ResponseData>
{
    public override string ApiPath => "card/getLvInfo";

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public CardLv card_lv = new();
    }
}
