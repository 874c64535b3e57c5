/*
 * Sends the request to info/setJob; the answer's job section has the same type as the job list.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Sends characters to a job.</summary>
public class InfoSetJob : Base<InfoSetJobRequest, InfoSetJob.ResponseData>
{
    public override string ApiPath => "info/setJob";

    public class ResponseData : ApiResponseBase
    {
        public Job job = new();
    }
}
