namespace KITRA.Network.Api;

/// <summary>Reports past events that were announced.</summary>
public class EventViewRevival : Base<EventViewRevivalRequest, EventViewRevival.ResponseData>
{
    public override string ApiPath => "event/viewRevival";

    public class ResponseData : ApiResponseBase;
}
