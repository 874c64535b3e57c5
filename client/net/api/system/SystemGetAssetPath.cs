namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>
/// Lists the files that can be downloaded, with their hashes. No game asks for it: our server names a version for all files and
/// keeps this list off, with <see cref="ApiResponseBase.api_asset_valid"/>.
/// </summary>
public class SystemGetAssetPath : Base<SystemGetAssetPathRequest, SystemGetAssetPath.ResponseData>
{
    /// <summary>The content version to ask for.</summary>
    public string version = "";

    public override string ApiPath => "system/getAssetPath";
    public override string RequestMethod => "GET";
    public override bool IsCdn => true;

    public override string GetQuery() =>
        $"?platform_id={post_data.platform_id}&_v={Uri.EscapeDataString(version)}"
        + $"&api_asset_version={Uri.EscapeDataString(post_data.api_asset_version)}";

    /// <summary>Downloads wait for the list: they go on without it.</summary>
    internal override void Drop()
    {
        base.Drop();
        OnRequestFinish?.Invoke(this);
    }

    public class ResponseData : ApiResponseBase
    {
        public AssetPath asset_path = new();
    }
}
