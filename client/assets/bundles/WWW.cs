namespace AssetBundles;

/// <summary>What a transfer does with its file.</summary>
public enum WWWType
{
    DownloadOnly,
    LoadOrDownload,
    DownloadAndSaveFileOnly,
    LoadOnly,
}

/// <summary>
/// One file of the content server: fetched into memory, or kept in a cache and opened from there. Whoever waits for it
/// steps it once a frame, then reads <see cref="Error"/>.
/// </summary>
public sealed partial class WWW : IEnumerator
{
    /// <summary>Ending of the file that holds the hash of the one beside it.</summary>
    internal const string HashEnding = ".hash";

    readonly string _url,
        savePath = "",
        assetPath = "";
    readonly Hash128 hash;
    readonly AssetTypeId assetType = AssetTypeId.AssetBundle;
    readonly WWWType type;
    WebRequest? www;
    FileDownloadHandler? file;
    BackgroundWork<Package>? assetBundleRequest;

    public bool isDone { get; private set; }
    public AssetBundleError Error { get; private set; }
    public string url => _url;
    public WWWType Type => type;

    /// <summary>The opened bundle once the transfer has ended well.</summary>
    public Package? assetBundle => assetBundleRequest is { IsFinished: true } load ? load.Result : null;

    /// <summary>The body of a plain transfer once it is there.</summary>
    public byte[]? bytes => www is { IsDone: true } ? www.Data : null;

    /// <summary>Fetches into memory; the request goes out at once.</summary>
    public WWW(string url)
        : this(url, null) { }

    public WWW(string url, string? assetHash)
    {
        _url = url;
        Send(WithVersion(url, assetHash));
    }

    WWW(
        WWWType type,
        string url,
        string savePath,
        Hash128 hash,
        AssetTypeId assetType = AssetTypeId.AssetBundle,
        string assetPath = ""
    )
    {
        this.type = type;
        _url = url;
        this.savePath = savePath;
        this.hash = hash;
        this.assetType = assetType;
        this.assetPath = assetPath;
    }

    public static WWW Download(string url, string savePath, Hash128 hash, AssetTypeId assetType, string assetPath) =>
        new(WWWType.DownloadAndSaveFileOnly, url, savePath, hash, assetType, assetPath);

    public static WWW LoadFromCacheOrDownload(
        string url,
        string savePath,
        Hash128 hash,
        AssetTypeId assetType,
        string assetPath
    ) => new(WWWType.LoadOrDownload, url, savePath, hash, assetType, assetPath);

    public static WWW Load(string savePath, Hash128 hash) => new(WWWType.LoadOnly, "", savePath, hash);

    object? IEnumerator.Current => null;

    void IEnumerator.Reset() { }

    /// <summary>Takes one step; false once it has ended.</summary>
    public bool MoveNext()
    {
        if (!isDone)
            isDone = !(type == WWWType.DownloadOnly ? UpdateDownload() : UpdateLoadOrDownload());
        return !isDone;
    }

    /// <summary>Releases the request and deletes its unfinished file.</summary>
    public void Dispose()
    {
        www?.Dispose();
        www = null;
        file?.Discard();
        file = null;
    }

    /// <summary>Ends the transfer with <see cref="AssetBundleError.Cancel"/> and drops what has arrived so far.</summary>
    public void Cancel()
    {
        Error = AssetBundleError.Cancel;
        isDone = true;
        Dispose();
    }

    /// <summary>The address with the version of the content, and the file's own hash while the list of files is in force.</summary>
    internal static string WithVersion(string url, string? assetHash) =>
        $"{url}?_v={ServerConfig.Version}{(assetHash != null && AssetPathManager.IsValid ? "&hash=" + assetHash : "")}";

    public bool IsNeedDownload() => IsNeedDownload(savePath, hash);

    /// <summary>Whether the kept file is missing or of another content than the server has now.</summary>
    public static bool IsNeedDownload(string savePath, Hash128 hash) =>
        hash.IsZero || Hash128.Parse(SideFile.Read(savePath, HashEnding) ?? "") != hash;

    /// <summary>The same by text.</summary>
    public static bool IsNeedDownload(string savePath, string hash) =>
        hash == "" || !hash.Equals(SideFile.Read(savePath, HashEnding), StringComparison.OrdinalIgnoreCase);
}
