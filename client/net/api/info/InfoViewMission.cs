namespace KITRA.Network.Api;

/// <summary>Reports that a mission tab was seen.</summary>
public class InfoViewMission : Base<InfoViewMission.PostData, InfoViewMission.ResponseData>
{
    public override string ApiPath => "info/viewMission";

    public class PostData : PostBase
    {
        public int mission_tab_id;
    }

    public class ResponseData : ApiResponseBase;
}
