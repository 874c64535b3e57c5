namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>Players: friends, those found or those who ask; and the AP gifts between them.</summary>
public class Friend : ResponseBase
{
    public int get_ap,
        can_get_ap;
    public List[]? list;

    public List[] GetFriendsWithoutMe()
    {
        var me = UserManager.GetCurrentUser()?.id ?? -1;
        return [.. (list ?? []).Where(x => x != null && x.id != me)];
    }

    public bool CanSendApAll() => GetFriendsWithoutMe().Any(x => x.CanSend);

    public bool CanReceiveApAll() => get_ap < UserManager.MaxGetFriendAp() && can_get_ap > 0;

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
            is_request;
        public DateTime LastLogin
        {
            get => last_login.ToDateTime();
            set => last_login = value.ToDateText();
        }
        public bool CanSend => is_send == 0;
        public bool CanRequest => is_request == 0;
    }
}

/// <summary>How accepting a friend went.</summary>
public class FriendAddResult : ResponseBase
{
    public int result;
}

/// <summary>How asking a player went.</summary>
public class FriendRequestResult : ResponseBase
{
    public int result;
}

/// <summary>What waits from friends; the last answer feeds the badges.</summary>
public class FriendStatus : ResponseBase
{
    static FriendStatus? lastCache;

    public int can_get_ap,
        request_count;

    public static int BadgeNum => lastCache?.can_get_ap ?? 0;

    public static int RequestCount
    {
        get => lastCache?.request_count ?? 0;
        set
        {
            if (lastCache != null)
                lastCache.request_count = value;
        }
    }

    public override void Cache() => lastCache = this;

    public static void Clear() => lastCache = null;
}
