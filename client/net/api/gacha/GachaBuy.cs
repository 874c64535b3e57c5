namespace KITRA.Network.Api;

using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Draws from a gacha.</summary>
public class GachaBuy : Base<GachaBuyRequest, GachaBuy.ResponseData>
{
    public override string ApiPath => "gacha/buy";
    public override bool Spends => true;

    public override void OnFinish(Status status, long responseCode)
    {
        base.OnFinish(status, responseCode);
        if (status == Status.Success)
            ReportCards();
    }

    void ReportCards()
    {
        var result = response_data.gacha_result;
        foreach (
            var card in (result.lot ?? [])
                .Select(x => x.card_result)
                .Concat((result.count_reward ?? []).Select(x => x.card_result))
        )
            if (card.card_id > 0)
                Hub.GetCard(card.card_id);
    }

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
