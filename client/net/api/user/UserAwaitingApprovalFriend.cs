/*
 * Sends user/awaitingApprovalFriend with a plain PostBase, as the call has no parameters of its
 * own, and receives friend and target_access data.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the players who wait for an answer.</summary>
public class UserAwaitingApprovalFriend : Base<PostBase, UserAwaitingApprovalFriend.ResponseData>
{
    public override string ApiPath => "user/awaitingApprovalFriend";

    public class ResponseData : ApiResponseBase
    {
        public Friend friend = new();
        public TargetAccess target_access = new();
    }
}
