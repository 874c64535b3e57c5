namespace KITRA.Network.Api;

/// <summary>Reports that the picks of a gacha were seen.</summary>
public class GachaViewSpecify : Base<GachaViewSpecify.PostData, GachaViewSpecify.ResponseData>
{
    public override string ApiPath => "gacha/viewSpecify";

    public class PostData : PostBase
    {
        public int gacha_id;
    }

    public class ResponseData : ApiResponseBase;
}
