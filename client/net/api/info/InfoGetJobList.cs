/*
 * Sends the request to info/getJobList; the answer holds a single job section, an empty object
 * until it is read.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the part-time jobs.</summary>
public class InfoGetJobList : Base<InfoGetJobListRequest, InfoGetJobList.ResponseData>
{
    public override string ApiPath => "info/getJobList";

    public class ResponseData : ApiResponseBase
    {
        public Job job = new();
    }
}
