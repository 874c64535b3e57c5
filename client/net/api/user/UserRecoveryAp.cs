namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks for the AP that came back meanwhile.</summary>
public class UserRecoveryAp : Base<PostBase, UserRecoveryAp.ResponseData>
{
    public override string ApiPath => "user/recoveryAp";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
    }
}
