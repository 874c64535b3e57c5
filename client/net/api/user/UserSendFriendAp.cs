namespace KITRA.Network.Api;

/// <summary>Gives AP to friends.</summary>
public class UserSendFriendAp : Base<UserSendFriendAp.PostData, UserSendFriendAp.ResponseData>
{
    public override string ApiPath => "user/sendFriendAp";

    public class PostData : PostBase
    {
        public Friend[] friend = [];
    }

    public class Friend
    {
        public int id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Response.Friend friend = new();
    }
}
