namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks for the settings that the server keeps.</summary>
public class UserGetConfig : Base<PostBase, UserGetConfig.ResponseData>
{
    public override string ApiPath => "user/getConfig";

    public class ResponseData : ApiResponseBase
    {
        public UserConfig user_config = new();
    }
}
