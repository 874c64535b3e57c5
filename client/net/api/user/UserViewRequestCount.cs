/*
 * Sends user/viewRequestCount with a plain PostBase and receives the friend_status that results.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Marks friend requests as seen.</summary>
public class UserViewRequestCount : Base<PostBase, UserViewRequestCount.ResponseData>
{
    public override string ApiPath => "user/viewRequestCount";

    public class ResponseData : ApiResponseBase
    {
        public FriendStatus friend_status = new();
    }
}
