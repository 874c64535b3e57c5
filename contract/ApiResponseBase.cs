namespace KITRA.Network.Api;

using System.Collections.Concurrent;
using System.Reflection;
using KITRA.Network.Response;

/// <summary>Opens every answer.</summary>
public class ApiResponseBase
{
    public ApiStatus api_status = new();
    public StoreUrl store_url = new();
    public ServerTime server_time = new();
    public LocalPush local_push = new();
    public CallCollection call_collection = new();
    public Talks talks = new();
    public Player player = new();
    public NoticeToast notice_toast = new();
    public Custom custom = new();
    public string cdn_version = "",
        api_asset_version = "";
    public int api_asset_valid;

    /// <summary>The version of the protocol that the server speaks.</summary>
    public int version_id;

    static readonly ConcurrentDictionary<Type, FieldInfo[]> records = new();

    /// <summary>Whether it tells more than every answer does.</summary>
    public bool HasRecords => records.GetOrAdd(GetType(), FindRecords).Length > 0;

    /// <summary>Lets the answer's own records store themselves, in the order in which their stores were named.</summary>
    public void CacheRecords()
    {
        foreach (var field in records.GetOrAdd(GetType(), FindRecords))
            ((ResponseBase)field.GetValue(this)!).Cache();
    }

    static FieldInfo[] FindRecords(Type type) =>
        [
            .. type.GetFields()
                .Where(f => f.DeclaringType != typeof(ApiResponseBase) && f.FieldType.IsAssignableTo(typeof(ResponseBase)))
                .OrderBy(f => ResponseBase.PlaceOf(f.FieldType)),
        ];

    /// <summary>The server's verdict.</summary>
    public class ApiStatus : ResponseBase
    {
        public int api_status;

        public bool Is(AppStatus value) => api_status == (int)value;
    }

    /// <summary>The store pages of the game.</summary>
    public class StoreUrl : ResponseBase
    {
        public List[]? list;

        public string GetUrl(StorePlatfromId platformId) =>
            list?.FirstOrDefault(x => x.platform_id == (int)platformId)?.url ?? "";

        public class List
        {
            public int platform_id;
            public string url = "";
        }
    }

    /// <summary>The server's clock, and when the player's AP is full again.</summary>
    public class ServerTime : ResponseBase
    {
        public string base_time = "",
            full_time = "",
            login_base_time = "";
    }

    /// <summary>Notifications that the device is to show later.</summary>
    public class LocalPush : ResponseBase
    {
        public List[]? list;

        public class List
        {
            public int type;
            public string notice_time = "";
            public int character_id;
            public string title = "",
                message = "";
            public int collection_id;
        }
    }

    /// <summary>Phone calls and when each can come in.</summary>
    public class CallCollection : ResponseBase
    {
        public List[]? list;

        public class List
        {
            public int collection_id;
            public string release_datetime = "";
        }
    }

    /// <summary>Another version means that the player's lists of calls and chats are old; 0 says nothing.</summary>
    public class Talks : ResponseBase
    {
        public int version;
    }

    /// <summary>The player's own row, when the call has changed it and the answer has no "user" that tells it.</summary>
    public class Player : User;

    /// <summary>Notices to raise in the notification shade.</summary>
    public class NoticeToast : ResponseBase
    {
        public List[]? list;

        public class List
        {
            public int type;
        }
    }

    /// <summary>When custom content changed last and changes next.</summary>
    public class Custom : ResponseBase
    {
        public string last_update = "",
            next_release = "";
    }
}
