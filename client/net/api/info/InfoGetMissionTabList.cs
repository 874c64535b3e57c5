namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the mission tabs with their last changes.</summary>
public class InfoGetMissionTabList : Base<PostBase, InfoGetMissionTabList.ResponseData>
{
    public override string ApiPath => "info/getMissionTabList";

    public class ResponseData : ApiResponseBase
    {
        public MissionTab mission_tab = new();
    }
}
