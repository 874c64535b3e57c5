namespace AssetBundles;

/// <summary>How a download or a load of content ended.</summary>
public enum AssetBundleError
{
    None,

    /// <summary>No connection, no whole answer, another status than 2xx, or no progress for too long.</summary>
    DownloadFailed,

    /// <summary>The kept file is no bundle; the next request fetches it anew.</summary>
    LoadFailed,
    ManifestNotFound,

    /// <summary>No room, or no right to write.</summary>
    FileSaveFailed,
    Cancel,
    UnknownError,
}
