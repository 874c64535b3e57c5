namespace KITRA.Network.Api;

/// <summary>Reports that a gacha was seen.</summary>
public class GachaView : Base<GachaView.PostData, GachaView.ResponseData>
{
    public override string ApiPath => "gacha/view";

    public class PostData : PostBase
    {
        public int gacha_id;
    }

    public class ResponseData : ApiResponseBase;
}
