namespace KITRA.Network.Api;

/// <summary>Reports that a recommended video was seen.</summary>
public class InfoViewMovie : Base<InfoViewMovieRequest, InfoViewMovie.ResponseData>
{
    public override string ApiPath => "info/viewMovie";

    public class ResponseData : ApiResponseBase;
}
