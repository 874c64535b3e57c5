namespace VemraUtil.Movie;

using AssetBundles;

/// <summary>Where movies are kept once they have been downloaded.</summary>
public static class LocalConfig
{
    public static string MovieSavePath => Path.Combine(Files.Persistent, Crypt.MD5.Hash("movie")) + "/";

    /// <summary>The name tells nothing of the address but its ending, so no address leads out of the folder.</summary>
    public static string GetLocalPath(string url) =>
        MovieSavePath + Hash128.Of(WithoutLocalPort(url)) + Path.GetExtension(url.Replace('\\', '/'));

    /// <summary>The game's own server gets a new port at each start, which must not make its movies new ones.</summary>
    static string WithoutLocalPort(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address is { IsLoopback: true, IsFile: false }
            ? address.PathAndQuery
            : url;

    public static bool Exists(string url) => File.Exists(GetLocalPath(url));

    public static IEnumerator DeleteCache()
    {
        yield return Manager.DeleteFiles(MovieSavePath);
    }
}
