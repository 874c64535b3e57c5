namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Changes settings that the server keeps.</summary>
public class UserSetConfig : Base<UserSetConfig.PostData, UserSetConfig.ResponseData>
{
    public override string ApiPath => "user/setConfig";

    public class PostData : PostBase
    {
        public Config[] config = [];
    }

    public class Config
    {
        public int id,
            value;
    }

    public class ResponseData : ApiResponseBase
    {
        public LocalNotification local_notification = new();
    }
}
