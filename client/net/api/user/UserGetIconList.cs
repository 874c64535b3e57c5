/*
 * Sends user/getIconList with a plain PostBase and receives the icons and target_access in one
 * answer.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists all icons and frames.</summary>
public class UserGetIconList : Base<PostBase, UserGetIconList.ResponseData>
{
    public override string ApiPath => "user/getIconList";

    public class ResponseData : ApiResponseBase
    {
        public Icon icon = new();
        public TargetAccess target_access = new();
    }
}
