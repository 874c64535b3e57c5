namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Draws from a box.</summary>
public class GachaBuyBox : Base<GachaBuyBoxRequest, GachaBuyBox.ResponseData>
{
    public override string ApiPath => "gacha/buyBox";
    public override bool Spends => true;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public BoxGacha box_gacha = new();
        public BoxGachaResult box_gacha_result = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Fragment fragment = new();
        public Collection collection = new();
    }
}
