namespace KITRA.Network.Api;

/// <summary>Reports past events shown as new.</summary>
public class EventSelectRevival : Base<EventSelectRevivalRequest, EventSelectRevival.ResponseData>
{
    public override string ApiPath => "event/selectRevival";

    public class ResponseData : ApiResponseBase;
}
