namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks whose account a takeover code or linked account belongs to.</summary>
public class UserGetTakeoverCodeOther : Base<UserGetTakeoverCodeOther.PostData, UserGetTakeoverCodeOther.ResponseData>
{
    public override string ApiPath => "user/getTakeoverCodeOther";

    public class PostData : PostBase
    {
        public string takeover_code = "";
        public int takeover_type;
        public string password = "";
    }

    public class ResponseData : ApiResponseBase
    {
        public TakeoverStatus takeover_status = new();
    }
}
