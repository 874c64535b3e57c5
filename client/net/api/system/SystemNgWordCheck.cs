namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks whether a text may be shown to others.</summary>
public class SystemNgWordCheck : Base<SystemNgWordCheckRequest, SystemNgWordCheck.ResponseData>
{
    public override string ApiPath => "system/ngWordCheck";

    public class ResponseData : ApiResponseBase
    {
        public NgCheck ng_check = new();
    }
}
