/*
 * Sends the plain PostBase to info/getMovieList, as the list needs no request fields of its own.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the videos.</summary>
public class InfoGetMovieList : Base<PostBase, InfoGetMovieList.ResponseData>
{
    public override string ApiPath => "info/getMovieList";

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
