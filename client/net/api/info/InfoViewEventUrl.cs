namespace KITRA.Network.Api;

/// <summary>Reports that an event's rules were opened.</summary>
public class InfoViewEventUrl : Base<InfoViewEventUrl.PostData, InfoViewEventUrl.ResponseData>
{
    public override string ApiPath => "info/viewEventUrl";

    public class PostData : PostBase
    {
        public int event_id;
    }

    public class ResponseData : ApiResponseBase;
}
