namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a card's tree.</summary>
public class CardGetTree : Base<CardGetTree.PostData, CardGetTree.ResponseData>
{
    public override string ApiPath => "card/getTree";

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public CardTree card_tree = new();
        public Item item = new();
    }
}
