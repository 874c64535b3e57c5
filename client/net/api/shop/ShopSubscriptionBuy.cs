/*
 * Sends shop/subscriptionBuy and receives the purchase outcome in shop_result, next to the item,
 * fragment and user data.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Hands in the receipt of a subscription.</summary>
public class ShopSubscriptionBuy : Base<ShopSubscriptionBuyRequest, ShopSubscriptionBuy.ResponseData>
{
    public override string ApiPath => "shop/subscriptionBuy";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public ShopResult shop_result = new();
        public User user = new();
    }
}
