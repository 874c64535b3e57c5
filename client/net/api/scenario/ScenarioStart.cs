/*
 * Sends the request to scenario/start; the answer brings the scenario itself together with its
 * save, the parameters, and the item and character sections, all in one reply.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Begins a story.</summary>
public class ScenarioStart : Base<ScenarioStartRequest, ScenarioStart.ResponseData>
{
    public override string ApiPath => "scenario/start";

    public class ResponseData : ApiResponseBase
    {
        public Response.Scenario scenario = new();
        public ScenarioSave scenario_save = new();
        public Parameter parameter = new();
        public Item item = new();
        public Character character = new();
    }
}
