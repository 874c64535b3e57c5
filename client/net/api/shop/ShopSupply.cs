/*
 * Sends shop/supply as a spending call and gets only item data back.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys AP or free currency.</summary>
public class ShopSupply : Base<ShopSupplyRequest, ShopSupply.ResponseData>
{
    public override string ApiPath => "shop/supply";
    /// <summary>
    /// Marks the call as one that costs the player something, as ShopTrade does.
    /// </summary>
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
