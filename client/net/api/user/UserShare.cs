namespace KITRA.Network.Api;

/// <summary>Reports that something was shared.</summary>
public class UserShare : Base<UserShare.PostData, UserShare.ResponseData>
{
    public override string ApiPath => "user/share";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase;
}
