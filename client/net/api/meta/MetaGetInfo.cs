namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Asks for the list of all master-data sections with their hashes.</summary>
public class MetaGetInfo : Base<MetaGetInfoRequest, MetaGetInfo.ResponseData>
{
    /// <summary>The master-data version to ask for.</summary>
    public string version = "";

    public override string ApiPath => "meta/getInfo";
    public override string RequestMethod => "GET";

    public override string GetQuery() => $"?language_id={post_data.language_id}&_v={version}";

    public class ResponseData : ApiResponseBase
    {
        public Meta meta = new();
    }
}
