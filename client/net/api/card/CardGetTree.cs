namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a card's tree.</summary>
public class CardGetTree : Base<CardGetTreeRequest, CardGetTree.ResponseData>
{
    public override string ApiPath => "card/getTree";

    public class ResponseData : ApiResponseBase
    {
        public CardTree card_tree = new();
        public Item item = new();
    }
}
