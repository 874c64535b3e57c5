/*
 * Sends user/getFriendAp and receives item data for the AP, plus the friend and friend_status
 * data.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Collects the AP that friends gave.</summary>
public class UserGetFriendAp : Base<UserGetFriendApRequest, UserGetFriendAp.ResponseData>
{
    public override string ApiPath => "user/getFriendAp";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Friend friend = new();
        public FriendStatus friend_status = new();
    }
}
