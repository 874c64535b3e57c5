/*
 * Sends the plain PostBase to info/receiveMissionTimeLimit, so the client names no reward; the
 * answer has the item section and a result.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Receives the timed AP reward.</summary>
public class InfoReceiveMissionTimeLimit : Base<PostBase, InfoReceiveMissionTimeLimit.ResponseData>
{
    public override string ApiPath => "info/receiveMissionTimeLimit";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public MissionTimeLimitResult mission_time_limit_result = new();
    }
}
