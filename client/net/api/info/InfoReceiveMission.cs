/*
 * Sends the request to info/receiveMission; mission_result tells of the claim, mission brings the
 * mission data along, and user, item, fragment, card and collection sections cover what the
 * rewards can change.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Receives the rewards of finished orders.</summary>
public class InfoReceiveMission : Base<InfoReceiveMissionRequest, InfoReceiveMission.ResponseData>
{
    public override string ApiPath => "info/receiveMission";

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
