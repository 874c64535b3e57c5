namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the past events that can run again.</summary>
public class EventGetRevivalList : Base<PostBase, EventGetRevivalList.ResponseData>
{
    public override string ApiPath => "event/getRevivalList";

    public class ResponseData : ApiResponseBase
    {
        public RevivalEvent revival_event = new();
    }
}
