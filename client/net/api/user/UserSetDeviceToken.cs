namespace KITRA.Network.Api;

/// <summary>Tells where pushes reach the device.</summary>
public class UserSetDeviceToken : Base<UserSetDeviceToken.PostData, UserSetDeviceToken.ResponseData>
{
    public override string ApiPath => "user/setDeviceToken";

    public class PostData : PostBase
    {
        public string device_token = "";
    }

    public class ResponseData : ApiResponseBase;
}
