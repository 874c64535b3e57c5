namespace KITRA.Network.Api;

/// <summary>Unties the platform account.</summary>
public class UserDisconnectPf : Base<UserDisconnectPf.PostData, UserDisconnectPf.ResponseData>
{
    public override string ApiPath => "user/disconnectPf";

    public class PostData : PostBase
    {
        public string android_id = "",
            udp_store_name = "";
    }

    public class ResponseData : ApiResponseBase;
}
