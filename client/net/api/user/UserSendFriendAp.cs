/*
 * Sends user/sendFriendAp and receives the friend data.
 */
namespace KITRA.Network.Api;

/// <summary>Gives AP to friends.</summary>
public class UserSendFriendAp : Base<UserSendFriendApRequest, UserSendFriendAp.ResponseData>
{
    public override string ApiPath => "user/sendFriendAp";

    public class ResponseData : ApiResponseBase
    {
        /// <summary>
        /// Written as Response.Friend because there is no using for KITRA.Network.Response here;
        /// the name resolves through the enclosing KITRA.Network namespace.
        /// </summary>
        public Response.Friend friend = new();
    }
}
