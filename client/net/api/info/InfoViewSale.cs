namespace KITRA.Network.Api;

/// <summary>Reports that a sale was shown.</summary>
public class InfoViewSale : Base<InfoViewSaleRequest, InfoViewSale.ResponseData>
{
    public override string ApiPath => "info/viewSale";

    public class ResponseData : ApiResponseBase;
}
