namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Collects the bond points of a story's check point.</summary>
public class ScenarioLpPoint : Base<ScenarioLpPointRequest, ScenarioLpPoint.ResponseData>
{
    public override string ApiPath => "scenario/lpPoint";

    public class ResponseData : ApiResponseBase
    {
        public Character character = new();
        public ScenarioSave scenario_save = new();
    }
}
