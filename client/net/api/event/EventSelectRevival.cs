namespace KITRA.Network.Api;

/// <summary>Reports past events shown as new.</summary>
public class EventSelectRevival : Base<EventSelectRevival.PostData, EventSelectRevival.ResponseData>
{
    public override string ApiPath => "event/selectRevival";

    public class PostData : PostBase
    {
        public EventList[] event_list = [];
    }

    public class EventList
    {
        public int id;
    }

    public class ResponseData : ApiResponseBase;
}
