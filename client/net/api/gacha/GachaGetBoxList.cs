namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the box gachas of an event.</summary>
public class GachaGetBoxList : Base<GachaGetBoxListRequest, GachaGetBoxList.ResponseData>
{
    public override string ApiPath => "gacha/getBoxList";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public BoxGacha box_gacha = new();
    }
}
