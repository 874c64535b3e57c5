namespace KITRA.Network.Api;

/// <summary>Tells the age bracket that limits spending.</summary>
public class UserSetAge : Base<UserSetAgeRequest, UserSetAge.ResponseData>
{
    public override string ApiPath => "user/setAge";

    public class ResponseData : ApiResponseBase;
}
