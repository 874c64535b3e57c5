/*
 * Sends the request to scenario/open, marked as spending; the answer has items only, and
 * ScenarioStart fetches the story.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Buys a card story open.</summary>
public class ScenarioOpen : Base<ScenarioOpenRequest, ScenarioOpen.ResponseData>
{
    public override string ApiPath => "scenario/open";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
