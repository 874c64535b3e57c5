namespace KITRA.Network.Api;

/// <summary>Chooses the frame of the profile icon.</summary>
public class UserSetIconFrame : Base<UserSetIconFrameRequest, UserSetIconFrame.ResponseData>
{
    public override string ApiPath => "user/setIconFrame";

    public class ResponseData : ApiResponseBase;
}
