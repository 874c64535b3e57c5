/*
 * Sends shop/setReceipt and receives the item and user data that go with the subscription.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Shows the server a paid subscription.</summary>
public class ShopSetReceipt : Base<ShopSetReceiptRequest, ShopSetReceipt.ResponseData>
{
    public override string ApiPath => "shop/setReceipt";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public User user = new();
    }
}
