namespace KITRA.Network.Api;

/// <summary>Reports past events that were announced.</summary>
public class EventViewRevival : Base<EventViewRevival.PostData, EventViewRevival.ResponseData>
{
    public override string ApiPath => "event/viewRevival";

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
