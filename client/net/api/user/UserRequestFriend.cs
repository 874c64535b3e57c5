/*
 * Sends user/requestFriend and receives the friend data, with the outcome of the request in
 * friend_request_result.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks a player to become a friend.</summary>
public class UserRequestFriend : Base<UserRequestFriendRequest, UserRequestFriend.ResponseData>
{
    public override string ApiPath => "user/requestFriend";

    public class ResponseData : ApiResponseBase
    {
        public Friend friend = new();
        public FriendRequestResult friend_request_result = new();
    }
}
