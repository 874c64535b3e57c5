/*
 * Sends user/setConfig and receives server_setting and local_notification, two blocks that
 * UserLogin also brings; user_config is not among them.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Changes settings that the server keeps.</summary>
public class UserSetConfig : Base<UserSetConfigRequest, UserSetConfig.ResponseData>
{
    public override string ApiPath => "user/setConfig";

    public class ResponseData : ApiResponseBase
    {
        public ServerSetting server_setting = new();
        public LocalNotification local_notification = new();
    }
}
