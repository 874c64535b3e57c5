namespace KITRA.Network.Api;

/// <summary>Reports that something was shared.</summary>
public class UserShare : Base<PostBase, UserShare.ResponseData>
{
    public override string ApiPath => "user/share";

    public class ResponseData : ApiResponseBase;
}
