namespace KITRA.Network.Api;

/// <summary>Links another account for the takeover; an empty code unlinks it.</summary>
public class UserUpdateTakeoverCode : Base<UserUpdateTakeoverCodeRequest, UserUpdateTakeoverCode.ResponseData>
{
    public override string ApiPath => "user/updateTakeoverCode";

    public class ResponseData : ApiResponseBase;
}
