namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the gachas.</summary>
public class GachaGetList : Base<PostBase, GachaGetList.ResponseData>
{
    public override string ApiPath => "gacha/getList";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Gacha gacha = new();
        public EventBirthDay event_birth_day = new();
        public MetaFile meta_file = new();

        public Gacha.List.TypeGacha? Get(int gachaId) => gacha.Get(gachaId);
    }
}
