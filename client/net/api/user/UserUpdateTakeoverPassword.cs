namespace KITRA.Network.Api;

/// <summary>Sets the password of the takeover code.</summary>
public class UserUpdateTakeoverPassword : Base<UserUpdateTakeoverPassword.PostData, UserUpdateTakeoverPassword.ResponseData>
{
    public override string ApiPath => "user/updateTakeoverPassword";

    public class PostData : PostBase
    {
        public string password = "";
    }

    public class ResponseData : ApiResponseBase;
}
