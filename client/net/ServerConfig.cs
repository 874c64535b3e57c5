namespace KITRA.Network;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>Where the servers are and which version of the content they announced.</summary>
public static class ServerConfig
{
    public enum ServerKind
    {
        QelDev8091,
        QelDevCBT8092,
        QelBrask,
        QelTest8082,
        QelData8090,
        ZhovDevelop,
        ZhovDebug,
        ZhovDebug2,
        ZhovStaging,
        ZhovProduction,
    }

    public static ServerKind Kind { get; private set; } = ServerKind.ZhovProduction;

    static readonly string[] defaultUrls =
    [
        .. new[] { 8091, 8092, 8081, 8082, 8090 }.Select(port => $"http://{Host("test")}:{port}/api/"),
        .. new[] { "develop", "debug", "debug2", "staging", "production" }.Select(kind => $"https://{Host(kind)}/kitra_api/api/"),
    ];

    static string assetUrl = defaultUrls[(int)Kind],
        apiAssetUrl = assetUrl;

    public static string ApiUrl { get; private set; } = defaultUrls[(int)Kind];
    public static string CdnApiUrl { get; private set; } = defaultUrls[(int)Kind];
    public static string AssetUrl => AssetPathManager.IsValid ? apiAssetUrl : assetUrl;

    /// <summary>Version of master data and files.</summary>
    public static string Version { get; private set; } = "0";

    static string Host(string kind) => Deployment.Get($"hosts.{kind}", "localhost");

    /// <summary>Takes over the addresses that the server names.</summary>
    public static void Set(Url addresses)
    {
        foreach (var entry in addresses.list ?? [])
            switch ((UrlId)entry.id)
            {
                case UrlId.Api:
                    SetApiUrl(entry.url);
                    break;
                case UrlId.Asset:
                    SetAssetUrl(entry.url);
                    break;
                case UrlId.CdnApi:
                    SetCdnApiUrl(entry.url);
                    break;
                case UrlId.ApiAsset:
                    SetApiAssetUrl(entry.url);
                    break;
            }
    }

    public static void SetApiUrl(string url) => ApiUrl = Normalize(url) ?? ApiUrl;

    public static void SetCdnApiUrl(string url) => CdnApiUrl = Normalize(url) ?? CdnApiUrl;

    public static void SetAssetUrl(string url) => assetUrl = Normalize(url) ?? assetUrl;

    public static void SetApiAssetUrl(string url) => apiAssetUrl = Normalize(url) ?? apiAssetUrl;

    /// <summary>Sends everything to one server until it names its addresses.</summary>
    public static void UseServer(string url)
    {
        SetApiUrl(url);
        SetCdnApiUrl(url);
        SetAssetUrl(url);
        SetApiAssetUrl(url);
    }

    public static void SetVersion(string v)
    {
        if (v != "")
            Version = v;
    }

    // An address that cannot be called would cut the game off until its end.
    static string? Normalize(string url)
    {
        url = url.Trim();
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            return null;
        return url.EndsWith('/') ? url : url + "/";
    }
}
