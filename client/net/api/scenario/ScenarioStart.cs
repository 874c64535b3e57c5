namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins a story.</summary>
public class ScenarioStart : Base<ScenarioStart.PostData, ScenarioStart.ResponseData>
{
    public override string ApiPath => "scenario/start";

    public class PostData : PostBase
    {
        public int scenario_id;
        public Scenario[] scenario = [];
    }

    public class Scenario
    {
        public int scenario_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Response.Scenario scenario = new();
        public ScenarioSave scenario_save = new();
        public Parameter parameter = new();
        public Item item = new();
        public Character character = new();
    }
}
