namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>The base addresses of the servers.</summary>
public class Url : ResponseBase
{
    public List[]? list;

    public override void Cache()
    {
        foreach (var entry in list ?? [])
            switch ((UrlId)entry.id)
            {
                case UrlId.Api:
                    ServerConfig.SetApiUrl(entry.url);
                    break;
                case UrlId.Asset:
                    ServerConfig.SetAssetUrl(entry.url);
                    break;
                case UrlId.CdnApi:
                    ServerConfig.SetCdnApiUrl(entry.url);
                    break;
                case UrlId.ApiAsset:
                    ServerConfig.SetApiAssetUrl(entry.url);
                    break;
            }
    }

    public class List
    {
        public int id;
        public string url = "";
    }
}

/// <summary>The newest version of the content.</summary>
public class Cdn : ResponseBase
{
    public string cdn_version = "";

    public override void Cache() => ServerConfig.SetVersion(cdn_version);
}

/// <summary>The files that can be downloaded, with their hashes.</summary>
public class AssetPath : ResponseBase
{
    public List[]? list;

    public override void Cache() => AssetPathManager.Set(this);

    public List? Get(AssetTypeId assetType) => list?.FirstOrDefault(x => x.type == (int)assetType);

    public class List
    {
        public int type;
        public Files[] files = [];

        Dictionary<string, string>? hashes;

        /// <summary>Null for a file that is not listed; letter case counts.</summary>
        public string? GetHash(string path)
        {
            if (hashes == null)
            {
                hashes = [];
                foreach (var file in files)
                    hashes.TryAdd(file.path, file.hash);
            }
            return hashes.GetValueOrDefault(path);
        }

        public class Files
        {
            public string path = "",
                hash = "";
        }
    }
}

/// <summary>Whether a text is fit to be shown to others.</summary>
public class NgCheck : ResponseBase
{
    public int is_ok;
}

/// <summary>Numbered settings by which the server tunes the client.</summary>
public class ServerSetting : ResponseBase
{
    public List[]? list;

    public override void Cache() => ServerSettingManager.Set(this);

    public class List
    {
        public int id,
            value;
        public string text_value = "",
            datetime_value = "";
        public DateTime DatetimeValue
        {
            get => datetime_value.ToDateTime();
            set => datetime_value = value.ToDateText();
        }
    }
}

/// <summary>Files of the master data; carried along, not read.</summary>
public class MetaFile : ResponseBase
{
    public List[]? list;

    public class List
    {
        public string path = "",
            ver = "";
    }
}
