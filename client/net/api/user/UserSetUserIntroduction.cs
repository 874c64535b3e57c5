namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Sets the profile text.</summary>
public class UserSetUserIntroduction : Base<UserSetUserIntroduction.PostData, UserSetUserIntroduction.ResponseData>
{
    public override string ApiPath => "user/setUserIntroduction";

    public class PostData : PostBase
    {
        public string introduction = "";
    }

    public class ResponseData : ApiResponseBase
    {
        public User user = new();
    }
}
