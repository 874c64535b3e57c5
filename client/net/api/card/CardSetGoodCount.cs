namespace KITRA.Network.Api;

/// <summary>Sets likes; nothing sends it.</summary>
public class CardSetGoodCount : Base<CardSetGoodCount.PostData, CardSetGoodCount.ResponseData>
{
    public override string ApiPath => "card/setGoodCount";

    public class PostData : PostBase
    {
        public Card[] card = [];
    }

    public class Card
    {
        public int card_id,
            value;
    }

    public class ResponseData : ApiResponseBase;
}
