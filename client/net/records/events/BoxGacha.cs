namespace KITRA.Network.Response;

using KITRA.App;

/// <summary>An event's boxes of limited rewards, with what the player drew from them.</summary>
public partial class BoxGacha : ResponseBase
{
    public int point,
        box_gacha_id,
        box_id,
        is_page_view;
    public Text[]? text;
    public List[]? list;

    public int TextCount => text?.Count(x => x.IsInPeriod) ?? 0;

    public List? GetData(int boxGachaId) => list?.FirstOrDefault(x => x.box_gacha_id == boxGachaId);

    /// <summary>After new master data the boxes look up their rows again.</summary>
    public void Reset()
    {
        foreach (var box in list ?? [])
            box.Reset();
    }

    public class Text
    {
        public int page;
        public string message = "";
        public int revival_hide;
        public string start = "",
            end = "";
        public DateTime Start
        {
            get => start.ToDateTime();
            set => start = value.ToDateText();
        }
        public DateTime End
        {
            get => end.ToDateTime();
            set => end = value.ToDateText();
        }

        public bool IsInPeriod => Period.IsOpen(start, end, GameTimer.Now);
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
