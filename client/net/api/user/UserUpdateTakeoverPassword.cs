namespace KITRA.Network.Api;

/// <summary>Sets the password of the takeover code.</summary>
public class UserUpdateTakeoverPassword : Base<UserUpdateTakeoverPasswordRequest, UserUpdateTakeoverPassword.ResponseData>
{
    public override string ApiPath => "user/updateTakeoverPassword";

    /// <summary>The server takes only so many a day.</summary>
    public override string RefusedText => "NETWORK_TOO_OFTEN_TEXT";

    public class ResponseData : ApiResponseBase;
}
