namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Sets name and, the first time, birthday.</summary>
public class UserSetUserName : Base<UserSetUserNameRequest, UserSetUserName.ResponseData>
{
    public override string ApiPath => "user/setUserName";

    public class ResponseData : ApiResponseBase
    {
        public User user = new();
    }
}
