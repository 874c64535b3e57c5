namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Makes a card of its fragments.</summary>
public class CardComposeFragment : Base<CardComposeFragment.PostData, CardComposeFragment.ResponseData>
{
    public override string ApiPath => "card/composeFragment";
    public override bool Spends => true;

    public class PostData : PostBase
    {
        public int card_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public ComposeResult compose_result = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Item item = new();
    }
}
