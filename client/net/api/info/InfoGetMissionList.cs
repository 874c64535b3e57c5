namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the missions; id 0 means all.</summary>
public class InfoGetMissionList : Base<InfoGetMissionList.PostData, InfoGetMissionList.ResponseData>
{
    public override string ApiPath => "info/getMissionList";

    public class PostData : PostBase
    {
        public int mission_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Mission mission = new();
    }
}
