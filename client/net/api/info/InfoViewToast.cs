namespace KITRA.Network.Api;

/// <summary>Reports that a notice was seen.</summary>
public class InfoViewToast : Base<InfoViewToastRequest, InfoViewToast.ResponseData>
{
    public override string ApiPath => "info/viewToast";

    public class ResponseData : ApiResponseBase;
}
