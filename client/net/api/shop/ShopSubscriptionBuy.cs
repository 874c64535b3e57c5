namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Hands in the receipt of a subscription.</summary>
public class ShopSubscriptionBuy : Base<ShopSubscriptionBuy.PostData, ShopSubscriptionBuy.ResponseData>
{
    public override string ApiPath => "shop/subscriptionBuy";

    public class PostData : PostBase
    {
        public int lineup_id,
            is_jp;
        public string product_id = "",
            receipt = "",
            signature = "",
            purchase_token = "",
            package_name = "",
            original_json = "";
        public int is_resend;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public ShopResult shop_result = new();
        public User user = new();
    }
}
