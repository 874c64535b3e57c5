namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Hands in the receipt of a purchase.</summary>
public class ShopBuy : Base<ShopBuy.PostData, ShopBuy.ResponseData>
{
    public override string ApiPath => "shop/buy";

    public class PostData : PostBase
    {
        public int lineup_id,
            is_jp;
        public string product_id = "",
            receipt = "",
            signature = "",
            signature_items = "",
            purchase_items = "",
            transaction_id = "";
        public int is_resend;
        public string udp_store_name = "";
    }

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
