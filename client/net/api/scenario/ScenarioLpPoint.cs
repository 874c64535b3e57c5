namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Collects the bond points of a story's check point.</summary>
public class ScenarioLpPoint : Base<ScenarioLpPoint.PostData, ScenarioLpPoint.ResponseData>
{
    public override string ApiPath => "scenario/lpPoint";

    public class PostData : PostBase
    {
        public int lp_point_id,
            character_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Character character = new();
        public ScenarioSave scenario_save = new();
    }
}
