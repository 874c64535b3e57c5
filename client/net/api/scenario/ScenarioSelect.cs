/*
 * Sends the request to scenario/select, marked as spending for free choices too, since the flag is
 * fixed and does not look at the choice.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Takes a choice, paid ones too.</summary>
public class ScenarioSelect : Base<ScenarioSelectRequest, ScenarioSelect.ResponseData>
{
    public override string ApiPath => "scenario/select";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Character character = new();
        public ScenarioSave scenario_save = new();
    }
}
