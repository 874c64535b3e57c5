namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Opens a node of a card's tree.</summary>
public class CardOpenNode : Base<CardOpenNodeRequest, CardOpenNode.ResponseData>
{
    public override string ApiPath => "card/openNode";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public CardTree card_tree = new();
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Collection collection = new();
    }
}
