/*
 * Sends the request to scenario/resume; the answer has the same five sections as ScenarioStart, so
 * a story gone on with can be read like a new one.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Goes on with a story; nothing sends it.</summary>
public class ScenarioResume : Base<ScenarioResumeRequest, ScenarioResume.ResponseData>
{
    public override string ApiPath => "scenario/resume";

    public class ResponseData : ApiResponseBase
    {
        public Scenario scenario = new();
        public ScenarioSave scenario_save = new();
        public Parameter parameter = new();
        public Item item = new();
        public Character character = new();
    }
}
