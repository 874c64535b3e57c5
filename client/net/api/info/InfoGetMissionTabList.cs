namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the mission tabs with their last changes.</summary>
public class InfoGetMissionTabList : Base<InfoGetMissionTabList.PostData, InfoGetMissionTabList.ResponseData>
{
    public override string ApiPath => "info/getMissionTabList";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public MissionTab mission_tab = new();
    }
}
