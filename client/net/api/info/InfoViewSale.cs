namespace KITRA.Network.Api;

/// <summary>Reports that a sale was shown.</summary>
public class InfoViewSale : Base<InfoViewSale.PostData, InfoViewSale.ResponseData>
{
    public override string ApiPath => "info/viewSale";

    public class PostData : PostBase
    {
        public int sale_id;
    }

    public class ResponseData : ApiResponseBase;
}
