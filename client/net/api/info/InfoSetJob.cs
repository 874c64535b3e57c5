namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Sends characters to a job.</summary>
public class InfoSetJob : Base<InfoSetJob.PostData, InfoSetJob.ResponseData>
{
    public override string ApiPath => "info/setJob";

    public class PostData : PostBase
    {
        public Character[] character = [];
        public int job_id;
    }

    public class Character
    {
        public int character_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Job job = new();
    }
}
