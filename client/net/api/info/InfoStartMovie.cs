namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports that a video starts, and from where.</summary>
public class InfoStartMovie : Base<InfoStartMovieRequest, InfoStartMovie.ResponseData>
{
    public override string ApiPath => "info/startMovie";

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
