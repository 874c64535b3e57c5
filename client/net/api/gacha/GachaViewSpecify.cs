namespace KITRA.Network.Api;

/// <summary>Reports that the picks of a gacha were seen.</summary>
public class GachaViewSpecify : Base<GachaViewSpecifyRequest, GachaViewSpecify.ResponseData>
{
    public override string ApiPath => "gacha/viewSpecify";

    public class ResponseData : ApiResponseBase;
}
