namespace VemraUtil;

using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using AssetBundles;
using KITRA.App;

public sealed partial class MoviePlayer
{
    const string HashEnding = ".h";

    static string ListPath(string url) => url.Replace(ServerConfig.AssetUrl, "");

    /// <summary>Whether the kept file is missing or older than the server's.</summary>
    public static bool IsNeedDownload(string url, string localPath) =>
        SideFile.Read(localPath, HashEnding) is not { } hash || AssetList.IsNeedDownload(ListPath(url), hash);

    /// <summary>Notes which content a freshly downloaded file has. Without the note it is downloaded again, no more.</summary>
    public static void WriteHash(string url, string localPath)
    {
        if (AssetList.GetHash(ListPath(url)) is not { Length: > 0 } hash)
            return;
        try
        {
            File.WriteAllText(localPath + HashEnding, hash);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Once($"{localPath}{HashEnding} cannot be written: {e.Message}");
        }
    }

    /// <summary>A kept file that cannot be played is downloaded again the next time it is needed.</summary>
    public static void ForgetHash(string localPath)
    {
        try
        {
            File.Delete(localPath + HashEnding);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Once($"{localPath}{HashEnding} cannot be deleted: {e.Message}");
        }
    }

    /// <summary>Calls back once the right to watch a protected movie has run out; never for a cookie without a limit.</summary>
    public static IEnumerator CheckExpire(string cookie, Action callback)
    {
        if (Expiry(cookie) is not { } end)
            yield break;
        while (GameTimer.Now < end)
            yield return null;
        callback();
    }

    static DateTime? Expiry(string cookie)
    {
        var value = Regex.Match(cookie, "CloudFront-Policy=(?<json>[^;]+);").Groups["json"].Value;
        var bytes = new byte[value.Length];
        if (!Convert.TryFromBase64String(value.Replace('-', '+').Replace('_', '=').Replace('~', '/'), bytes, out var length))
            return null;
        var time = Regex
            .Match(Encoding.UTF8.GetString(bytes, 0, length), "\"DateLessThan\":{\"AWS:\\s*EpochTime\":(?<time>\\d+)")
            .Groups["time"]
            .Value;
        return
            long.TryParse(time, CultureInfo.InvariantCulture, out var seconds)
            && seconds <= DateTimeOffset.MaxValue.ToUnixTimeSeconds()
            ? DateTimeOffset.FromUnixTimeSeconds(seconds).UtcDateTime
            : null;
    }
}
