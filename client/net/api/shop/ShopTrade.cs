/*
 * Sends shop/trade as a spending call; since the goods can be of several kinds, the answer has
 * separate blocks for items, fragments, both card types and collection.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys goods with currency or items.</summary>
public class ShopTrade : Base<ShopTradeRequest, ShopTrade.ResponseData>
{
    public override string ApiPath => "shop/trade";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Collection collection = new();
    }
}
