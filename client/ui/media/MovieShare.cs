namespace KITRA.Util.Share;

using AssetBundles;
using KITRA.Common.Loading;
using KITRA.Modal;
using Hub = KITRA.Util.Ad.Event.Manager;
using Sharing = VemraUtil.Share.Share;

/// <summary>Shares the movie of a card.</summary>
public static class MovieShare
{
    public enum cardShareType
    {
        MovieStillCardLSize,
        MovieStill,
    }

    /// <summary>Without a text the server's own goes along.</summary>
    public static IEnumerator CardMovieShare(string cardCode, int imageNo, cardShareType type, string? text)
    {
        LoadingManager.SetSimpleLoading(true);
        var file =
            $"{cardCode}/{type switch { cardShareType.MovieStillCardLSize => "MovieStillCard", _ => "MovieStill" }}_{cardCode}_{imageNo}.mp4";
        var failure = AssetBundleError.None;
        yield return Sharing.ShareMovie(
            $"{ServerConfig.AssetUrl}movie/{file}",
            string.IsNullOrEmpty(text) ? ServerSettingManager.GetTextValue(ServerSettingType.DefaultShare) : text,
            error => failure = error,
            file
        );
        LoadingManager.SetSimpleLoading(false);
        if (failure == AssetBundleError.None)
            yield break;

        Hub.CrashlyticsLogException(new IOException($"[KITRA.Util.Share.CardMovieShare] error={failure}"));
        var dialog = ModalManager.Open1ButtonM(
            LocalizeManager.Get("NETWORK_00001"),
            LocalizeManager.Get(failure == AssetBundleError.FileSaveFailed ? "NETWORK_00002" : "NETWORK_00003"),
            LocalizeManager.Get("NETWORK_00004"),
            null
        );
        yield return Wait.While(() => dialog.Exists());
    }
}
