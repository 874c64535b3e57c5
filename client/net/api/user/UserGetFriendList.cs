/*
 * Sends user/getFriendList and offers lookups by id on the friends it receives.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the friends; the player may be among them.</summary>
public class UserGetFriendList : Base<PostBase, UserGetFriendList.ResponseData>
{
    public override string ApiPath => "user/getFriendList";

    public class ResponseData : ApiResponseBase
    {
        public Friend friend = new();
        public TargetAccess target_access = new();

        /// <summary>
        /// Gives the first entry with this id, or null if the list is null or has no such entry.
        /// </summary>
        public Friend.List? GetFriend(int id) => friend.list?.FirstOrDefault(x => x.id == id);

        /// <summary>
        /// Looks the current user up by id in the same list, so it is null without a current user
        /// or when the server left the player out.
        /// </summary>
        public Friend.List? GetMe() => UserManager.GetCurrentUser() is { } me ? GetFriend(me.id) : null;
    }
}
