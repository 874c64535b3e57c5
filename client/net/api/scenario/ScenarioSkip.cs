namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Skips unread chats.</summary>
public class ScenarioSkip : Base<ScenarioSkip.PostData, ScenarioSkip.ResponseData>
{
    public override string ApiPath => "scenario/skip";

    public class PostData : PostBase
    {
        public Scenario[] scenario = [];
    }

    public class Scenario
    {
        public int scenario_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Chat chat = new();
        public Character character = new();
        public Item item = new();
        public TargetAccess target_access = new();
    }
}
