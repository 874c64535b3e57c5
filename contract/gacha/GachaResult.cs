namespace KITRA.Network.Response;

/// <summary>What a draw gave.</summary>
public class GachaResult : ResponseBase
{
    public Lot[]? lot;
    public CountReward[]? count_reward;

    public class Lot
    {
        public int lot_no,
            lot_id,
            lot_type,
            item_id,
            get_count,
            card_id,
            card_type,
            card_lv,
            result_type;
        public CardResult card_result = new();
    }

    public class CountReward
    {
        public int item_id,
            get_count;
        public CardResult card_result = new();
        public int collection_id;
    }
}
