/*
 * Sends the request to info/getMovieInfo; the answer uses the same Movie type as the whole list
 * does.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches one video.</summary>
public class InfoGetMovieInfo : Base<InfoGetMovieInfoRequest, InfoGetMovieInfo.ResponseData>
{
    public override string ApiPath => "info/getMovieInfo";

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
