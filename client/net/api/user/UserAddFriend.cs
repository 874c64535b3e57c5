/*
 * Sends user/addFriend and receives the friend data along with the outcome in friend_add_result.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Accepts a friend.</summary>
public class UserAddFriend : Base<UserAddFriendRequest, UserAddFriend.ResponseData>
{
    public override string ApiPath => "user/addFriend";

    public class ResponseData : ApiResponseBase
    {
        public Friend friend = new();
        public FriendAddResult friend_add_result = new();
    }
}
