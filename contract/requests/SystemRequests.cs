namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class SystemGetAssetPathRequest : PostBase
{
    public int platform_id;
    public string api_asset_version = "";
}

public class SystemNgWordCheckRequest : PostBase
{
    public string word = "";
    public int is_address_check;
}
