namespace KITRA.Network.Response;

/// <summary>What opens over the home screen by itself.</summary>
public class Popup : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public string code = "";
        public int type,
            is_pop,
            target_id;
        public string start = "",
            end = "",
            url = "";
        public AppealCard appeal_card = new();
        public int event_target_type,
            event_target_id,
            chapter_no,
            mode_type,
            movie_id;
        public string explain_image = "";
        public int movie_start_msec,
            movie_end_msec;
        public string url_button_text = "";
        public int is_once;
    }
}

/// <summary>Talks and videos that the home screen recommends.</summary>
public class PromotionTalk : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int scenario_id,
            movie_id,
            movie_start_msec,
            movie_end_msec,
            is_view;
        public string release_datetime = "",
            close_datetime = "";
        public int is_icon_valid,
            event_id;
    }
}
