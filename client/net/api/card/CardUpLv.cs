namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Adds levels to a card.</summary>
public class CardUpLv : Base<CardUpLvRequest, CardUpLv.ResponseData>
{
    public override string ApiPath => "card/upLv";
    public override bool Spends => true;

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        if (status == Status.Success)
            TeamDataManager.Reset();
    }

    public class ResponseData : ApiResponseBase
    {
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Item item = new();
    }
}
