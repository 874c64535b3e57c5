namespace KITRA.Network.Api;

/// <summary>Tells the age bracket that limits spending.</summary>
public class UserSetAge : Base<UserSetAge.PostData, UserSetAge.ResponseData>
{
    public override string ApiPath => "user/setAge";

    public class PostData : PostBase
    {
        public int age_id;
    }

    public class ResponseData : ApiResponseBase;
}
