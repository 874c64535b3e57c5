/*
 * Sends the request to info/receiveHuntEventReward; hunt_event_reward_result tells of the claim
 * itself, while the item, card, fragment and collection sections beside it carry the player's data
 * that rewards can touch.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Receives hunt rewards of an event.</summary>
public class InfoReceiveHuntEventReward : Base<InfoReceiveHuntEventRewardRequest, InfoReceiveHuntEventReward.ResponseData>
{
    public override string ApiPath => "info/receiveHuntEventReward";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Fragment fragment = new();
        public HuntEventRewardResult hunt_event_reward_result = new();
        public Collection collection = new();
    }
}
