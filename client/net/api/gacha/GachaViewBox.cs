namespace KITRA.Network.Api;

/// <summary>Reports that a box gacha was seen.</summary>
public class GachaViewBox : Base<GachaViewBoxRequest, GachaViewBox.ResponseData>
{
    public override string ApiPath => "gacha/viewBox";

    public class ResponseData : ApiResponseBase;
}
