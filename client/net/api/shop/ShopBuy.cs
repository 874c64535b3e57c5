/*
 * Sends the request to shop/buy; shop_result tells of the purchase, and the item, fragment, card
 * and collection sections carry the player's data that goods can touch.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Hands in the receipt of a purchase.</summary>
public class ShopBuy : Base<ShopBuyRequest, ShopBuy.ResponseData>
{
    public override string ApiPath => "shop/buy";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public ShopResult shop_result = new();
        public Collection collection = new();
    }
}
