namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports that a video was seen to its end.</summary>
public class InfoEndMovie : Base<InfoEndMovie.PostData, InfoEndMovie.ResponseData>
{
    public override string ApiPath => "info/endMovie";

    public class PostData : PostBase
    {
        public int movie_id,
            progress;
    }

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
