namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a story with what was chosen in it.</summary>
public class ScenarioEnd : Base<ScenarioEnd.PostData, ScenarioEnd.ResponseData>
{
    public override string ApiPath => "scenario/end";

    public class PostData : PostBase
    {
        public int scenario_id;
        public ScenarioValue[] scenario_value = [];
        public Parameter[] parameter = [];
        public Select[] select = [];
        public int progress;
        public string last_message = "";
        public int is_skip,
            is_memory;
    }

    public class Select
    {
        public int select_id;
    }

    public class Parameter
    {
        public int parameter_id,
            value;
    }

    public class ScenarioValue
    {
        public string key = "",
            value = "";
    }

    public class ResponseData : ApiResponseBase
    {
        public ScenarioSave scenario_save = new();
        public Response.Parameter parameter = new();
    }
}
