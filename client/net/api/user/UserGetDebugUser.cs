/*
 * Sends user/getDebugUser with its own request type and receives the accounts in debug_user.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the accounts of the device.</summary>
public class UserGetDebugUser : Base<UserGetDebugUserRequest, UserGetDebugUser.ResponseData>
{
    public override string ApiPath => "user/getDebugUser";

    public class ResponseData : ApiResponseBase
    {
        public DebugUser debug_user = new();
    }
}
