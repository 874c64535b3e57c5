namespace KITRA.Network.Api;

/// <summary>Accepts the terms and the privacy policy.</summary>
public class UserViewTerm : Base<UserViewTerm.PostData, UserViewTerm.ResponseData>
{
    public override string ApiPath => "user/viewTerm";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase;
}
