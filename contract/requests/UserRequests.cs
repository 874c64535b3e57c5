/*
 * Defines the data sent with account calls: login, linking to a platform, takeover, friends,
 * profile and settings. The classes hold plain fields and no logic, so the caller fills in what
 * the call needs; text and arrays start empty rather than null, and numbers start at 0. Settings
 * travel as UserConfig.List, a type taken from the responses, so a change there also alters these
 * requests.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

// Bodies of the calls whose path begins with this word.

public class UserAddFriendRequest : PostBase
{
    public int friend_id;
}

public class UserConnectPfRequest : PostBase
{
    public string auth_code = "",
        term_id = "";
    public int platform_id;
    public string android_id = "",
        device_uuid = "",
        udp_store_name = "";
}

public class UserDeleteFriendRequest : PostBase
{
    public int friend_id;
}

public class UserDeleteUserRequest : PostBase
{
    public string authorization_code = "";
    public int apple_sign_in_type;
}

public class UserDisconnectPfRequest : PostBase
{
    public string android_id = "",
        udp_store_name = "";
}

/// <summary>
/// Has the same fields as UserConnectPfRequest but doesn't derive from it, so a field that both
/// need must be added in both places.
/// </summary>
public class UserGetDebugUserRequest : PostBase
{
    public string auth_code = "",
        term_id = "";
    public int platform_id;
    public string android_id = "",
        device_uuid = "",
        udp_store_name = "";
}

public class UserGetFriendApRequest : PostBase
{
    public int auto_send;
}

public class UserGetTakeoverCodeOtherRequest : PostBase
{
    public string takeover_code = "";
    public int takeover_type;
    public string password = "";
}

public class UserInputTakeoverCodeRequest : PostBase
{
    public int platform_id;
    public string takeover_code = "";
    public int takeover_type;
    public string password = "",
        term_id = "";
    /// <summary>
    /// Same element type as config in UserLoginRequest and UserSetConfigRequest, but under another
    /// field name.
    /// </summary>
    public UserConfig.List[] user_config = [];
}

public class UserLoginRequest : PostBase
{
    /// <summary>
    /// timezone and now are text, so the caller has to format them before the login is sent.
    /// </summary>
    public string auth_code = "",
        term_id = "",
        device_uuid = "",
        tracker_name = "",
        country_code = "",
        timezone = "",
        now = "";
    public int platform_id;
    public UserConfig.List[] config = [];
    public int is_vip;
    public string udp_store_name = "";
}

public class UserRejectionFriendRequest : PostBase
{
    public int friend_id;
}

public class UserRequestFriendRequest : PostBase
{
    public int friend_id;
}

public class UserSearchFriendRequest : PostBase
{
    public string friend_code = "";
}

public class UserSendFriendApRequest : PostBase
{
    /// <summary>
    /// One request can name several friends, whereas adding or deleting takes a single friend_id;
    /// the entries call their number id.
    /// </summary>
    public Friend[] friend = [];

    public class Friend
    {
        public int id;
    }
}

public class UserSetAgeRequest : PostBase
{
    public int age_id;
}

public class UserSetConfigRequest : PostBase
{
    public UserConfig.List[] config = [];
}

public class UserSetDeviceTokenRequest : PostBase
{
    public string device_token = "";
}

public class UserSetIconRequest : PostBase
{
    public int collection_id;
}

public class UserSetIconFrameRequest : PostBase
{
    public int collection_id;
}

public class UserSetUserIntroductionRequest : PostBase
{
    public string introduction = "";
}

public class UserSetUserNameRequest : PostBase
{
    public string name = "",
        birthday = "";
}

public class UserUpdateTakeoverCodeRequest : PostBase
{
    public string takeover_code = "";
    public int takeover_type;
}

/// <summary>
/// Carries the password alone; the takeover code and its type go in UserUpdateTakeoverCodeRequest.
/// </summary>
public class UserUpdateTakeoverPasswordRequest : PostBase
{
    public string password = "";
}
