/*
 * Sends shop/subscriptionRestore; the outcome comes in subscription_result, apart from the item
 * and user data, and not in a shop_result as for a purchase.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Restores a subscription.</summary>
public class ShopSubscriptionRestore : Base<ShopSubscriptionRestoreRequest, ShopSubscriptionRestore.ResponseData>
{
    public override string ApiPath => "shop/subscriptionRestore";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public SubscriptionResult subscription_result = new();
        public User user = new();
    }
}
