/*
 * Sends user/rejectionFriend and receives only friend_status, not the friend list data that
 * UserAddFriend gets.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Turns a friend request down.</summary>
public class UserRejectionFriend : Base<UserRejectionFriendRequest, UserRejectionFriend.ResponseData>
{
    public override string ApiPath => "user/rejectionFriend";

    public class ResponseData : ApiResponseBase
    {
        public FriendStatus friend_status = new();
    }
}
