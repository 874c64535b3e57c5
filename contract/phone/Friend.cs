namespace KITRA.Network.Response;

/// <summary>Players: friends, those found or those who ask; and the AP gifts between them.</summary>
public class Friend : ResponseBase
{
    public int get_ap,
        can_get_ap;
    public List[]? list;

    public class List
    {
        public int id;
        public string name = "";
        public int level,
            sort_no,
            set_icon_collection_id,
            frame_id;
        public string introduction = "",
            total_strenght = "",
            last_login = "";
        public int is_send,
            is_request,
            is_friend;
        public bool CanSend => is_send == 0;
        public bool IsFriend => is_friend != 0;
        public bool CanRequest => is_request == 0 && !IsFriend;
    }
}

/// <summary>How accepting a friend went.</summary>
public class FriendAddResult : ResponseBase
{
    public int result;
}

/// <summary>How asking a player went. Two players who ask each other are friends at once.</summary>
public class FriendRequestResult : ResponseBase
{
    public int result,
        is_friend;
}

/// <summary>What waits from friends.</summary>
public class FriendStatus : ResponseBase
{
    public int can_get_ap,
        request_count;
}
