namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a page of the owned cards; with the first page come the scraps and bonds.</summary>
public class CardGet : Base<CardGetRequest, CardGet.ResponseData>
{
    public override string ApiPath => "card/get";

    public class ResponseData : ApiResponseBase
    {
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Fragment fragment = new();
        public Character character = new();
        public CardPage card_page = new();
    }
}
