namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks whose account a takeover code or linked account belongs to.</summary>
public class UserGetTakeoverCodeOther : Base<UserGetTakeoverCodeOtherRequest, UserGetTakeoverCodeOther.ResponseData>
{
    public override string ApiPath => "user/getTakeoverCodeOther";

    /// <summary>The server takes only so many a day.</summary>
    public override string RefusedText => "NETWORK_TOO_OFTEN_TEXT";

    public class ResponseData : ApiResponseBase
    {
        public TakeoverStatus takeover_status = new();
    }
}
