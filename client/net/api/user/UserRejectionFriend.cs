namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Turns a friend request down.</summary>
public class UserRejectionFriend : Base<UserRejectionFriend.PostData, UserRejectionFriend.ResponseData>
{
    public override string ApiPath => "user/rejectionFriend";

    public class PostData : PostBase
    {
        public int friend_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public FriendStatus friend_status = new();
    }
}
