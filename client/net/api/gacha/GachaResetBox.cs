/*
 * Sends the request to gacha/resetBox; the answer carries item and box_gacha together, so stock
 * and box arrive in one reply.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Goes on to the next box.</summary>
public class GachaResetBox : Base<GachaResetBoxRequest, GachaResetBox.ResponseData>
{
    public override string ApiPath => "gacha/resetBox";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public BoxGacha box_gacha = new();
    }
}
