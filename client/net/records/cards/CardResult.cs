namespace KITRA.Network.Response;

/// <summary>What became of a received card: new, laid over the owned one, or turned into items.</summary>
public partial class CardResult : ResponseBase
{
    const int ReleaseItemId = 4;

    public int card_id,
        card_type,
        card_lv,
        result_type;
    public Item[] item = [];

    public int ResultType => result_type;

    public static Item[] CreateReleaseItem(int rarity) => [new Item { id = ReleaseItemId, count = rarity }];

    public class Item
    {
        public int id,
            count;
    }
}
