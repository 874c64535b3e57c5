namespace KITRA.Network.Api;

/// <summary>Links another account for the takeover; an empty code unlinks it.</summary>
public class UserUpdateTakeoverCode : Base<UserUpdateTakeoverCode.PostData, UserUpdateTakeoverCode.ResponseData>
{
    public override string ApiPath => "user/updateTakeoverCode";

    public class PostData : PostBase
    {
        public string takeover_code = "";
        public int takeover_type;
    }

    public class ResponseData : ApiResponseBase;
}
