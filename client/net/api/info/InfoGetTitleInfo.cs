namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the notices of the title.</summary>
public class InfoGetTitleInfo : Base<InfoGetTitleInfo.PostData, InfoGetTitleInfo.ResponseData>
{
    public override string ApiPath => "info/getTitleInfo";

    public class PostData : PostBase
    {
        public int language_id,
            platform_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Info info = new();
    }
}
