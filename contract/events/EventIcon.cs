namespace KITRA.Network.Response;

/// <summary>The event icons of the home screen.</summary>
public class EventIcon : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id,
            sort_no;
        public string title = "";
        public int type,
            target_id;
        public string icon = "";
        public EventGroup[] event_group = [];
        public int is_mission_complete;
        public string url = "";
        public int launcher_valid;
        public string close = "";
        public int is_revival_folder;

        public class EventGroup
        {
            public int id;
        }
    }
}

/// <summary>The player's own birthday event.</summary>
public class EventBirthDay : ResponseBase
{
    public int id,
        is_view,
        gacha_id,
        gacha_count,
        gacha_max;
    public string close = "";
}
