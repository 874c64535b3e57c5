namespace KITRA.Network.Api;

/// <summary>Reports that a recommended video was seen.</summary>
public class InfoViewMovie : Base<InfoViewMovie.PostData, InfoViewMovie.ResponseData>
{
    public override string ApiPath => "info/viewMovie";

    public class PostData : PostBase
    {
        public int movie_id;
    }

    public class ResponseData : ApiResponseBase;
}
