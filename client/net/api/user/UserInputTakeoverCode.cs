namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Moves an account to this device.</summary>
public class UserInputTakeoverCode : Base<UserInputTakeoverCodeRequest, UserInputTakeoverCode.ResponseData>
{
    public override string ApiPath => "user/inputTakeoverCode";

    /// <summary>The server takes only so many a day.</summary>
    public override string RefusedText => "NETWORK_TOO_OFTEN_TEXT";

    public class ResponseData : ApiResponseBase
    {
        public TakeoverUser takeover_user = new();
    }
}
