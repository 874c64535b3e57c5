namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Lists the videos.</summary>
public class InfoGetMovieList : Base<InfoGetMovieList.PostData, InfoGetMovieList.ResponseData>
{
    public override string ApiPath => "info/getMovieList";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase
    {
        public Movie movie = new();
    }
}
