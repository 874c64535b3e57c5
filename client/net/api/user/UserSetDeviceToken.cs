namespace KITRA.Network.Api;

/// <summary>Tells where pushes reach the device.</summary>
public class UserSetDeviceToken : Base<UserSetDeviceTokenRequest, UserSetDeviceToken.ResponseData>
{
    public override string ApiPath => "user/setDeviceToken";

    public class ResponseData : ApiResponseBase;
}
