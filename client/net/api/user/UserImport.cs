namespace KITRA.Network.Api;

/// <summary>Imports an account; nothing sends it.</summary>
public class UserImport : Base<PostBase, UserImport.ResponseData>
{
    public override string ApiPath => "user/import";

    public class ResponseData : ApiResponseBase;
}
