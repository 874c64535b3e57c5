namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports that a video was seen to its end.</summary>
public class InfoEndMovie : Base<InfoEndMovieRequest, InfoEndMovie.ResponseData>
{
    public override string ApiPath => "info/endMovie";

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
