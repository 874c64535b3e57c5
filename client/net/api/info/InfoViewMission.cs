namespace KITRA.Network.Api;

/// <summary>Reports that a mission tab was seen.</summary>
public class InfoViewMission : Base<InfoViewMissionRequest, InfoViewMission.ResponseData>
{
    public override string ApiPath => "info/viewMission";

    public class ResponseData : ApiResponseBase;
}
