namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Moves an account to this device.</summary>
public class UserInputTakeoverCode : Base<UserInputTakeoverCode.PostData, UserInputTakeoverCode.ResponseData>
{
    public override string ApiPath => "user/inputTakeoverCode";

    public class PostData : PostBase
    {
        public int platform_id;
        public string takeover_code = "";
        public int takeover_type;
        public string password = "",
            term_id = "";
        public UserConfig[] user_config = [];
    }

    public class UserConfig
    {
        public int id,
            value;
    }

    public class ResponseData : ApiResponseBase
    {
        public TakeoverUser takeover_user = new();
    }
}
