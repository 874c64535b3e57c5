namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches one past event.</summary>
public class EventGetRevivalDetail : Base<EventGetRevivalDetailRequest, EventGetRevivalDetail.ResponseData>
{
    public override string ApiPath => "event/getRevivalDetail";

    public class ResponseData : ApiResponseBase
    {
        public RevivalDetail revival_detail = new();
        public ReleaseEvent release_event = new();
    }
}
