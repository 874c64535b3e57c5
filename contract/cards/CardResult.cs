namespace KITRA.Network.Response;

/// <summary>What became of a received card: new, laid over the owned one, or turned into items.</summary>
public class CardResult : ResponseBase
{
    public int card_id,
        card_type,
        card_lv,
        result_type;
    public Item[] item = [];

    public class Item
    {
        public int id,
            count;
    }
}
