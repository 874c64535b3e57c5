/*
 * Sends the request to info/receiveJob; job_result tells of the claim, and job, character, item,
 * fragment and card sections come along, so no follow-up fetch is needed for them.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Collects a finished job.</summary>
public class InfoReceiveJob : Base<InfoReceiveJobRequest, InfoReceiveJob.ResponseData>
{
    public override string ApiPath => "info/receiveJob";

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public Job job = new();
        public JobResult job_result = new();
        public Character character = new();
    }
}
