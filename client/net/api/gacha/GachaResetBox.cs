namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Goes on to the next box.</summary>
public class GachaResetBox : Base<GachaResetBox.PostData, GachaResetBox.ResponseData>
{
    public override string ApiPath => "gacha/resetBox";

    public class PostData : PostBase
    {
        public int box_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public BoxGacha box_gacha = new();
    }
}
