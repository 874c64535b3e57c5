namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the accounts of the device.</summary>
public class UserGetDebugUser : Base<UserGetDebugUser.PostData, UserGetDebugUser.ResponseData>
{
    public override string ApiPath => "user/getDebugUser";

    public class PostData : PostBase
    {
        public string auth_code = "",
            term_id = "";
        public int platform_id;
        public string android_id = "",
            device_uuid = "",
            udp_store_name = "";
    }

    public class ResponseData : ApiResponseBase
    {
        public DebugUser debug_user = new();
    }
}
