namespace KITRA.Network.Api;

/// <summary>Reports that a gacha was seen.</summary>
public class GachaView : Base<GachaViewRequest, GachaView.ResponseData>
{
    public override string ApiPath => "gacha/view";

    public class ResponseData : ApiResponseBase;
}
