namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports where a video was left.</summary>
public class InfoBreakMovie : Base<InfoBreakMovie.PostData, InfoBreakMovie.ResponseData>
{
    public override string ApiPath => "info/breakMovie";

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
