namespace KITRA.Network.Api;

/// <summary>Asks whether the player may still spend so much.</summary>
public class ShopCheck : Base<ShopCheck.PostData, ShopCheck.ResponseData>
{
    public override string ApiPath => "shop/check";

    public class PostData : PostBase
    {
        public int yen;
    }

    public class ResponseData : ApiResponseBase;
}
