/*
 * Sends user/deleteFriend and receives both the friend data and the friend_status that follow from
 * it.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ends a friendship.</summary>
public class UserDeleteFriend : Base<UserDeleteFriendRequest, UserDeleteFriend.ResponseData>
{
    public override string ApiPath => "user/deleteFriend";

    public class ResponseData : ApiResponseBase
    {
        public Friend friend = new();
        public FriendStatus friend_status = new();
    }
}
