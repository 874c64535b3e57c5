namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks whose account a takeover code or linked account belongs to.</summary>
public class UserGetTakeoverCodeOther : Base<UserGetTakeoverCodeOtherRequest, UserGetTakeoverCodeOther.ResponseData>
{
    public override string ApiPath => "user/getTakeoverCodeOther";

    public class ResponseData : ApiResponseBase
    {
        public TakeoverStatus takeover_status = new();
    }
}
