/*
 * Sends user/login and receives in one answer the session, the user, and the settings and progress
 * blocks that other code would otherwise have to ask for one by one.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Opens the session and brings the state that the account starts with.</summary>
public class UserLogin : Base<UserLoginRequest, UserLogin.ResponseData>
{
    public override string ApiPath => "user/login";

    /// <summary>
    /// Each block starts as an empty object, so none is null before an answer has been read into
    /// it.
    /// </summary>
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
