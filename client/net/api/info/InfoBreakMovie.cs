/*
 * Sends the request to info/breakMovie and gets movie data back in the same answer, without a
 * second fetch.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Reports where a video was left.</summary>
public class InfoBreakMovie : Base<InfoBreakMovieRequest, InfoBreakMovie.ResponseData>
{
    public override string ApiPath => "info/breakMovie";

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
