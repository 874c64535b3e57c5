/*
 * Sends the request to scenario/skip; the answer has chat, character, item and target_access
 * sections but, unlike ScenarioEnd, no scenario_save.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Skips unread chats.</summary>
public class ScenarioSkip : Base<ScenarioSkipRequest, ScenarioSkip.ResponseData>
{
    public override string ApiPath => "scenario/skip";

    public class ResponseData : ApiResponseBase
    {
        public Chat chat = new();
        public Character character = new();
        public Item item = new();
        public TargetAccess target_access = new();
    }
}
