namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches one video.</summary>
public class InfoGetMovieInfo : Base<InfoGetMovieInfo.PostData, InfoGetMovieInfo.ResponseData>
{
    public override string ApiPath => "info/getMovieInfo";

    public class PostData : PostBase
    {
        public int movie_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
