namespace KITRA.Network.Response;

/// <summary>The base addresses of the servers.</summary>
public class Url : ResponseBase
{
    public List[]? list;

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
}

/// <summary>The files that can be downloaded, with their hashes.</summary>
public class AssetPath : ResponseBase
{
    public List[]? list;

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

    public class List
    {
        public int id,
            value;
        public string text_value = "",
            datetime_value = "";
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
