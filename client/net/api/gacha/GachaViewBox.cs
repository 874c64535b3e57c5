namespace KITRA.Network.Api;

/// <summary>Reports that a box gacha was seen.</summary>
public class GachaViewBox : Base<GachaViewBox.PostData, GachaViewBox.ResponseData>
{
    public override string ApiPath => "gacha/viewBox";

    public class PostData : PostBase
    {
        public int event_id;
    }

    public class ResponseData : ApiResponseBase;
}
