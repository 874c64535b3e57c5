namespace KITRA.Network.Response;

/// <summary>Short notices for the home screen.</summary>
public class Toast : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int type,
            id;
        public string limit_time = "";
        public int is_valid;
        public string send_time = "";
    }
}

/// <summary>Notices that the server planned ahead.</summary>
public class ToastSchedule : ResponseBase
{
    public List[]? list;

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
    }
}
