namespace KITRA.Network.Api;

/// <summary>Reports that a notice or link was opened.</summary>
public class InfoViewInfo : Base<InfoViewInfoRequest, InfoViewInfo.ResponseData>
{
    public override string ApiPath => "info/viewInfo";

    public class ResponseData : ApiResponseBase;
}
