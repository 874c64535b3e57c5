namespace KITRA.Network.Api;

/// <summary>Imports an account; nothing sends it.</summary>
public class UserImport : Base<UserImport.PostData, UserImport.ResponseData>
{
    public override string ApiPath => "user/import";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase;
}
