/*
 * Sends the request to scenario/break; the answer has scenario_save and parameter, the same two
 * sections as when a story ends.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Leaves a chat in the middle.</summary>
public class ScenarioBreak : Base<ScenarioBreakRequest, ScenarioBreak.ResponseData>
{
    public override string ApiPath => "scenario/break";

    public class ResponseData : ApiResponseBase
    {
        public ScenarioSave scenario_save = new();
        public Parameter parameter = new();
    }
}
