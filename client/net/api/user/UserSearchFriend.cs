/*
 * Sends user/searchFriend and receives the find in the same friend and target_access blocks that
 * the friend list uses.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Finds a player by friend code.</summary>
public class UserSearchFriend : Base<UserSearchFriendRequest, UserSearchFriend.ResponseData>
{
    public override string ApiPath => "user/searchFriend";

    public class ResponseData : ApiResponseBase
    {
        public Friend friend = new();
        public TargetAccess target_access = new();
    }
}
