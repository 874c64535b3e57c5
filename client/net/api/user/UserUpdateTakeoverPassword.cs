namespace KITRA.Network.Api;

/// <summary>Sets the password of the takeover code.</summary>
public class UserUpdateTakeoverPassword : Base<UserUpdateTakeoverPasswordRequest, UserUpdateTakeoverPassword.ResponseData>
{
    public override string ApiPath => "user/updateTakeoverPassword";

    public class ResponseData : ApiResponseBase;
}
