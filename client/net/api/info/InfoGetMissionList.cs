/*
 * Sends the request to info/getMissionList; the answer's mission section has the type that
 * InfoReceiveMission also returns after a claim.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the missions; id 0 means all.</summary>
public class InfoGetMissionList : Base<InfoGetMissionListRequest, InfoGetMissionList.ResponseData>
{
    public override string ApiPath => "info/getMissionList";

    public class ResponseData : ApiResponseBase
    {
        public Mission mission = new();
    }
}
