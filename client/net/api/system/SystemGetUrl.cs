namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks for the base addresses and the content version; the first call of all.</summary>
public class SystemGetUrl : Base<PostBase, SystemGetUrl.ResponseData>
{
    public override string ApiPath => "system/getUrl";

    public class ResponseData : ApiResponseBase
    {
        public Url url = new();
        public Cdn cdn = new();
    }
}
