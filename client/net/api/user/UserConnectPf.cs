namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ties the device's platform account to the game.</summary>
public class UserConnectPf : Base<UserConnectPf.PostData, UserConnectPf.ResponseData>
{
    public override string ApiPath => "user/connectPf";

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
        public PfUser pf_user = new();
    }
}
