namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks for the AP that came back meanwhile.</summary>
public class UserRecoveryAp : Base<UserRecoveryAp.PostData, UserRecoveryAp.ResponseData>
{
    public override string ApiPath => "user/recoveryAp";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
