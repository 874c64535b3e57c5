namespace KITRA.Network.Response;

/// <summary>An event's boxes of limited rewards, with what the player drew from them.</summary>
public partial class BoxGacha : ResponseBase
{
    public int point,
        box_gacha_id,
        box_id,
        is_page_view;
    public Text[]? text;
    public List[]? list;

    public List? GetData(int boxGachaId) => list?.FirstOrDefault(x => x.box_gacha_id == boxGachaId);

    public class Text
    {
        public int page;
        public string message = "";
        public int revival_hide;
        public string start = "",
            end = "";
    }
}

/// <summary>What the draws from a box gave.</summary>
public class BoxGachaResult : ResponseBase
{
    public int is_finish;
    public List[]? list;

    public class List
    {
        public int reward_id,
            item_id,
            get_count,
            card_id,
            card_type,
            card_lv,
            result_type;
        public CardResult card_result = new();
        public int collection_id,
            is_new;
    }
}
