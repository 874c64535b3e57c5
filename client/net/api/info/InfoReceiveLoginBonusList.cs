/*
 * Sends the request to info/receiveLoginBonusList and, once the answer has succeeded, passes the
 * cards among the rewards on to the ad event manager.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Receives today's reward of a login bonus.</summary>
public class InfoReceiveLoginBonusList : Base<InfoReceiveLoginBonusListRequest, InfoReceiveLoginBonusList.ResponseData>
{
    public override string ApiPath => "info/receiveLoginBonusList";

    public override void OnFinish(Status status, long responseCode)
    {
        // The base class finishes the request first; a failed one stops after that, so no card is
        // reported for it.
        base.OnFinish(status, responseCode);
        if (status != Status.Success)
            return;
        // A null list counts as empty. Rows with card_id 0 hold no card: ids 0, 12, 0 give one
        // call, GetCard(12).
        foreach (var row in response_data.login_bonus_result.list ?? [])
            if (row.card_result.card_id > 0)
                Hub.GetCard(row.card_result.card_id);
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public LoginBonus login_bonus = new();
        public LoginBonusResult login_bonus_result = new();
        public Collection collection = new();
    }
}
