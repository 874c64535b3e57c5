namespace KITRA.Network.Api;

/// <summary>Chooses the frame of the profile icon.</summary>
public class UserSetIconFrame : Base<UserSetIconFrame.PostData, UserSetIconFrame.ResponseData>
{
    public override string ApiPath => "user/setIconFrame";

    public class PostData : PostBase
    {
        public int collection_id;
    }

    public class ResponseData : ApiResponseBase;
}
