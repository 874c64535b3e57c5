/*
 * Sends the request to info/getTitleInfo; the answer has only the info section, which the home
 * data also includes.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches the notices of the title.</summary>
public class InfoGetTitleInfo : Base<InfoGetTitleInfoRequest, InfoGetTitleInfo.ResponseData>
{
    public override string ApiPath => "info/getTitleInfo";

    public class ResponseData : ApiResponseBase
    {
        public Info info = new();
    }
}
