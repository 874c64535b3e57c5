namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>Notices and links of the post box.</summary>
public class Info : ResponseBase
{
    public List[]? list;
    public Url[]? url;

    public override void Cache() => InfoDataManager.Set(this);

    public class List
    {
        public int id;
        public string title = "",
            url = "",
            message = "",
            sent_time = "",
            update_time = "";
        public int is_new;
        public DateTime SentTime
        {
            get => sent_time.ToDateTime();
            set => sent_time = value.ToDateText();
        }
        public DateTime UpdateTime
        {
            get => update_time.ToDateTime();
            set => update_time = value.ToDateText();
        }
    }

    public class Url
    {
        public int id;
        public string title = "",
            url = "",
            image = "",
            end = "";
        public int is_new,
            sort_no;
        public DateTime End
        {
            get => end.ToDateTime();
            set => end = value.ToDateText();
        }
        public bool IsNew => is_new != 0;
    }
}
