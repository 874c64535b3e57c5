namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Moves an account to this device.</summary>
public class UserInputTakeoverCode : Base<UserInputTakeoverCodeRequest, UserInputTakeoverCode.ResponseData>
{
    public override string ApiPath => "user/inputTakeoverCode";

    public class ResponseData : ApiResponseBase
    {
        public TakeoverUser takeover_user = new();
    }
}
