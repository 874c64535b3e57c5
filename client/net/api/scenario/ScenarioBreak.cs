namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Leaves a chat in the middle.</summary>
public class ScenarioBreak : Base<ScenarioBreak.PostData, ScenarioBreak.ResponseData>
{
    public override string ApiPath => "scenario/break";

    public class PostData : PostBase
    {
        public int scenario_id;
        public ScenarioValue[] scenario_value = [];
        public int progress;
        public string last_message = "";
    }

    public class ScenarioValue
    {
        public string key = "",
            value = "";
    }

    public class ResponseData : ApiResponseBase
    {
        public ScenarioSave scenario_save = new();
        public Parameter parameter = new();
    }
}
