namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Opens the session and brings the state that the account starts with.</summary>
public class UserLogin : Base<UserLogin.PostData, UserLogin.ResponseData>
{
    public override string ApiPath => "user/login";

    public class PostData : PostBase
    {
        public string auth_code = "",
            term_id = "",
            device_uuid = "",
            tracker_name = "",
            country_code = "",
            timezone = "",
            now = "";
        public int platform_id;
        public Config[] config = [];
        public int is_vip;
        public string udp_store_name = "";

        public DateTime Now
        {
            get => now.ToDateTime();
            set => now = value.ToDateText();
        }
    }

    public class Config
    {
        public int id,
            value;
    }

    public class ResponseData : ApiResponseBase
    {
        public Login login = new();
        public UserConfig user_config = new();
        public Tutorial tutorial = new();
        public Session session = new();
        public ServerSetting server_setting = new();
        public BorderTime border_time = new();
        public User user = new();
        public Takeover takeover = new();
        public Collection collection = new();
        public LocalNotification local_notification = new();
    }
}
