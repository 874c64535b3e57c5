namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a story with what was chosen in it.</summary>
public class ScenarioEnd : Base<ScenarioEndRequest, ScenarioEnd.ResponseData>
{
    public override string ApiPath => "scenario/end";

    public class ResponseData : ApiResponseBase
    {
        public ScenarioSave scenario_save = new();
        public Response.Parameter parameter = new();
    }
}
