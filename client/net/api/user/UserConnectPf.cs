namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Ties the device's platform account to the game.</summary>
public class UserConnectPf : Base<UserConnectPfRequest, UserConnectPf.ResponseData>
{
    public override string ApiPath => "user/connectPf";

    public class ResponseData : ApiResponseBase
    {
        public PfUser pf_user = new();
    }
}
