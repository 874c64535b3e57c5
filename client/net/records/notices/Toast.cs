namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>Short notices for the home screen.</summary>
public class Toast : ResponseBase
{
    public List[]? list;

    public override void Cache() => ToastDataManager.SetToast(this);

    public class List
    {
        public int type,
            id;
        public string limit_time = "";
        public int is_valid;
        public string send_time = "";
        public DateTime LimitTime
        {
            get => limit_time.ToDateTime();
            set => limit_time = value.ToDateText();
        }
        public DateTime SendTime
        {
            get => send_time.ToDateTime();
            set => send_time = value.ToDateText();
        }
    }
}

/// <summary>Notices that the server planned ahead.</summary>
public class ToastSchedule : ResponseBase
{
    public List[]? list;

    public override void Cache() => ToastDataManager.SetToastSchedule(this);

    public class List
    {
        public int id;
        public string title = "",
            message = "";
        public int grouping_no;
        public string notice_time = "",
            limit_time = "";
        public int target_type,
            target_id;
        public DateTime NoticeTime
        {
            get => notice_time.ToDateTime();
            set => notice_time = value.ToDateText();
        }
        public DateTime LimitTime
        {
            get => limit_time.ToDateTime();
            set => limit_time = value.ToDateText();
        }
    }
}
