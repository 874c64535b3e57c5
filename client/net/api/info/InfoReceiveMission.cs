namespace KITRA.Network.Api;

using KITRA.Data;
using KITRA.Network.Response;

/// <summary>Receives the rewards of finished orders.</summary>
public class InfoReceiveMission : Base<InfoReceiveMission.PostData, InfoReceiveMission.ResponseData>
{
    public override string ApiPath => "info/receiveMission";

    /// <summary>The player as he was until the answer, which may have raised his level.</summary>
    public User.List? UserBefore { get; private set; }

    public override void OnFinish(Status status, long responseCode)
    {
        UserBefore = UserManager.GetCurrentUser();
        base.OnFinish(status, responseCode);
    }

    public class PostData : PostBase
    {
        public Mission[] mission = [];
    }

    public class Mission
    {
        public int mission_order_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Response.Mission mission = new();
        public MissionResult mission_result = new();
        public User user = new();
        public Collection collection = new();
    }
}
