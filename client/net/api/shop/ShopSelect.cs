/*
 * Sends shop/select with a ShopSelectRequest and takes shop data back in the answer.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports products that were looked at.</summary>
public class ShopSelect : Base<ShopSelectRequest, ShopSelect.ResponseData>
{
    public override string ApiPath => "shop/select";

    public class ResponseData : ApiResponseBase
    {
        public Shop shop = new();
    }
}
