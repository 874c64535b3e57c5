namespace KITRA.SceneTitle;

using AssetBundles;
using VemraUtil;
using VemraUtil.Movie;

/// <summary>Keeps the opening movie of the player's language at hand before it is asked for.</summary>
public static class OpeningMovieManager
{
    /// <summary>By then the story that begins has asked for its first files.</summary>
    const float BeforeTheFirstLook = 2;

    public static bool IsDownloading { get; private set; }
    public static string FilePath => $"Opening_{SaveData.Language}.mp4";
    public static string Url => $"{ServerConfig.AssetUrl}movie/{FilePath}";
    public static bool Exists => LocalConfig.Exists(Url);

    /// <summary>At most one at a time; nobody has to wait for it.</summary>
    public static IEnumerator Download()
    {
        if (Exists || IsDownloading)
            yield break;
        IsDownloading = true;
        var url = Url;
        var path = LocalConfig.GetLocalPath(Url);
        var www = WWW.Download(url, path, default, AssetTypeId.Movie, FilePath);
        try
        {
            // It is as large as several stories, and the first one begins now.
            yield return Wait.Seconds(BeforeTheFirstLook);
            yield return Wait.Until(() => Manager.IsCalm);
            yield return www;
            if (www.Error == AssetBundleError.None)
                MoviePlayer.WriteHash(url, path);
        }
        finally
        {
            www.Dispose();
            IsDownloading = false;
        }
    }
}
