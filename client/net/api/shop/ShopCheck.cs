namespace KITRA.Network.Api;

/// <summary>Asks whether the player may still spend so much.</summary>
public class ShopCheck : Base<ShopCheckRequest, ShopCheck.ResponseData>
{
    public override string ApiPath => "shop/check";

    public class ResponseData : ApiResponseBase;
}
