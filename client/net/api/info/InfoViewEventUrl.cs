namespace KITRA.Network.Api;

/// <summary>Reports that an event's rules were opened.</summary>
public class InfoViewEventUrl : Base<InfoViewEventUrlRequest, InfoViewEventUrl.ResponseData>
{
    public override string ApiPath => "info/viewEventUrl";

    public class ResponseData : ApiResponseBase;
}
