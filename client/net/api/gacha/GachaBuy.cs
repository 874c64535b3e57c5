namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Draws from a gacha.</summary>
public partial class GachaBuy : Base<GachaBuy.PostData, GachaBuy.ResponseData>
{
    public override string ApiPath => "gacha/buy";

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        if (status == Status.Success) Finished();
    }

    partial void Finished();

    public class PostData : PostBase { public int mode_id; }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Gacha gacha = new();
        public GachaResult gacha_result = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Fragment fragment = new();
        public GuerillaSale guerilla_sale = new();
        public Collection collection = new();
    }
}
