namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the past events that can run again.</summary>
public class EventGetRevivalList : Base<EventGetRevivalList.PostData, EventGetRevivalList.ResponseData>
{
    public override string ApiPath => "event/getRevivalList";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public RevivalEvent revival_event = new();
    }
}
