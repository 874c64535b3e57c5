/*
 * Sends user/setUserIntroduction and receives the user data back, as UserSetUserName does.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Sets the profile text.</summary>
public class UserSetUserIntroduction : Base<UserSetUserIntroductionRequest, UserSetUserIntroduction.ResponseData>
{
    public override string ApiPath => "user/setUserIntroduction";

    public class ResponseData : ApiResponseBase
    {
        public User user = new();
    }
}
