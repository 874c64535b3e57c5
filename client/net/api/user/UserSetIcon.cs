/*
 * Sends user/setIcon; the answer has no user block, only the fields of ApiResponseBase.
 */
namespace KITRA.Network.Api;

/// <summary>Chooses the profile icon.</summary>
public class UserSetIcon : Base<UserSetIconRequest, UserSetIcon.ResponseData>
{
    public override string ApiPath => "user/setIcon";

    public class ResponseData : ApiResponseBase;
}
