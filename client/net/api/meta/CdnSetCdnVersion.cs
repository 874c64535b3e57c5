namespace KITRA.Network.Api;

/// <summary>Sets the content version; nothing sends it.</summary>
public class CdnSetCdnVersion : Base<PostBase, CdnSetCdnVersion.ResponseData>
{
    public override string ApiPath => "cdn/setCdnVersion";

    public class ResponseData : ApiResponseBase;
}
