/*
 * Sends user/disconnectPf; the answer adds no fields to ApiResponseBase, whereas UserConnectPf
 * gets a pf_user back.
 */
namespace KITRA.Network.Api;

/// <summary>Unties the platform account.</summary>
public class UserDisconnectPf : Base<UserDisconnectPfRequest, UserDisconnectPf.ResponseData>
{
    public override string ApiPath => "user/disconnectPf";

    public class ResponseData : ApiResponseBase;
}
