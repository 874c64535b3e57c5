namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Raises a card's level cap.</summary>
public class CardUnlockExceed : Base<CardUnlockExceedRequest, CardUnlockExceed.ResponseData>
{
    public override string ApiPath => "card/unlockExceed";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public CardExceed card_exceed = new();
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
    }
}
