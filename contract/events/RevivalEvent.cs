namespace KITRA.Network.Response;

/// <summary>Past events that can run again.</summary>
public class RevivalEvent : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int event_id,
            is_revival;
        public string close_datetime = "",
            revival_datetime = "";
        public int is_new,
            is_view,
            is_free;
        public string free_close_datetime = "";
    }
}

/// <summary>What a new run of a past event costs and how far the player is.</summary>
public class RevivalDetail : ResponseBase
{
    public int event_id;
    public string start_datetime = "",
        close_datetime = "";
    public int revival_count,
        quest_progress_count,
        quest_progress_max;
    public int reward_progress_page,
        reward_progress_count,
        reward_progress_max;
    public Cost[] cost = [];
    public int revival_days;

    public class Cost
    {
        public int item_id,
            need_count;
    }
}
