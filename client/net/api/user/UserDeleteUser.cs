namespace KITRA.Network.Api;

/// <summary>Deletes the player's account.</summary>
public class UserDeleteUser : Base<UserDeleteUser.PostData, UserDeleteUser.ResponseData>
{
    public override string ApiPath => "user/DeleteUser";

    public class PostData : PostBase
    {
        public string authorization_code = "";
        public int apple_sign_in_type;
    }

    public class ResponseData : ApiResponseBase;
}
