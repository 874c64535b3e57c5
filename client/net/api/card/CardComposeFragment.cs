namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Makes a card of its fragments.</summary>
public class CardComposeFragment : Base<CardComposeFragmentRequest, CardComposeFragment.ResponseData>
{
    public override string ApiPath => "card/composeFragment";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public ComposeResult compose_result = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Item item = new();
    }
}
