namespace KITRA.Network.Api;

/// <summary>Chooses the profile icon.</summary>
public class UserSetIcon : Base<UserSetIcon.PostData, UserSetIcon.ResponseData>
{
    public override string ApiPath => "user/setIcon";

    public class PostData : PostBase
    {
        public int collection_id;
    }

    public class ResponseData : ApiResponseBase;
}
