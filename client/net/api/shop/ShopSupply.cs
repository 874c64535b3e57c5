namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys AP or free currency.</summary>
public class ShopSupply : Base<ShopSupply.PostData, ShopSupply.ResponseData>
{
    public override string ApiPath => "shop/supply";
    public override bool Spends => true;

    public class PostData : PostBase
    {
        public int type,
            quantity;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
