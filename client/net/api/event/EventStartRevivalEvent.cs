namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lets a past event run again.</summary>
public class EventStartRevivalEvent : Base<EventStartRevivalEventRequest, EventStartRevivalEvent.ResponseData>
{
    public override string ApiPath => "event/startRevivalEvent";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public RevivalDetail revival_detail = new();
        public EventIcon event_icon = new();
        public Item item = new();
        public Fragment fragment = new();
    }
}
