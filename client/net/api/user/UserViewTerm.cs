namespace KITRA.Network.Api;

/// <summary>Accepts the terms and the privacy policy.</summary>
public class UserViewTerm : Base<PostBase, UserViewTerm.ResponseData>
{
    public override string ApiPath => "user/viewTerm";

    public class ResponseData : ApiResponseBase;
}
