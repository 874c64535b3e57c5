namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>What opens over the home screen by itself.</summary>
public class Popup : ResponseBase
{
    public List[]? list;

    public override void Cache() => PopupDataManager.Set(this);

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

        public string PopupImagePath => $"Popup/Banner_Modal_{code}_{SaveData.Language}_1";
    }
}

/// <summary>Talks and videos that the home screen recommends.</summary>
public class PromotionTalk : ResponseBase
{
    public List[]? list;

    public override void Cache() => PromotionTalkManager.Set(this);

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
        public DateTime ReleaseDatetime
        {
            get => release_datetime.ToDateTime();
            set => release_datetime = value.ToDateText();
        }
        public DateTime CloseDatetime
        {
            get => close_datetime.ToDateTime();
            set => close_datetime = value.ToDateText();
        }
    }
}
