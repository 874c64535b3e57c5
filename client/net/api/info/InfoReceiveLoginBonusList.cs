namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Receives today's reward of a login bonus.</summary>
public partial class InfoReceiveLoginBonusList : Base<InfoReceiveLoginBonusList.PostData, InfoReceiveLoginBonusList.ResponseData>
{
    public override string ApiPath => "info/receiveLoginBonusList";

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        if (status == Status.Success) Finished();
    }

    partial void Finished();

    public class PostData : PostBase
    {
        public int login_bonus_id;
        public string receipt = "";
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
