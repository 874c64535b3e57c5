namespace KITRA.Network.Api;

/// <summary>Sets the content version; nothing sends it.</summary>
public class CdnSetCdnVersion : Base<CdnSetCdnVersion.PostData, CdnSetCdnVersion.ResponseData>
{
    public override string ApiPath => "cdn/setCdnVersion";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase;
}
