namespace KITRA.Common.Card;

using AssetBundles;
using KITRA.Common.Loading;
using KITRA.Modal;
using VemraUtil;
using VemraUtil.Movie;
using MovieStatus = VemraUtil.MoviePlayer.MovieStatus;

/// <summary>Fetches a card's movie for any player, and asks the player what to do when that fails.</summary>
public static class CardMovieLoader
{
    /// <summary>Opens an address or a file in the caller's player and reports how that went.</summary>
    public delegate IEnumerator PrepareProcess(string path, Action<MovieStatus> onPrepared, string filePath);

    /// <summary>The one download in progress.</summary>
    static WWW? www;

    public static string UrlFormat => ServerConfig.AssetUrl + "movie/CardMovie_{0}.mp4";

    /// <summary>Ends when the movie is prepared, skipped or given up. With <paramref name="bNoError"/> it shows no dialog.</summary>
    public static IEnumerator Load(
        PrepareProcess prepareProc,
        int charaCardId,
        bool bStreaming = false,
        Component? host = null,
        bool bNoError = false
    )
    {
        if (ResponseCache.MetaGetData?.GetCharaCard(charaCardId) is not { } card)
            yield break;
        var url = string.Format(UrlFormat, card.card_code);
        var load = _Load(prepareProc, url, bStreaming, bNoError, $"CardMovie_{card.card_code}.mp4");
        yield return host.Exists() ? host.StartRoutine(load) : load;
    }

    public static IEnumerator _Load(PrepareProcess prepareProc, string? path, bool bStreaming, bool bNoError, string filePath)
    {
        if (string.IsNullOrEmpty(path))
        {
            if (!bNoError)
                yield return Tell(Size.S, null, "MOVIE_FAILED_TEXT", "MOVIE_FAILED_BUTTON");
            yield break;
        }
        var retry = true;
        for (var attempt = 0; retry; attempt++)
        {
            retry = false;
            yield return PrepareMovie(
                prepareProc,
                path,
                bStreaming,
                () => retry = true,
                bNoError,
                filePath,
                isRetry: attempt > 0
            );
        }
    }

    static IEnumerator PrepareMovie(
        PrepareProcess prepareProc,
        string path,
        bool bStreaming,
        Action onRetry,
        bool bNoError,
        string filePath,
        bool isRetry
    )
    {
        var isCached = !bStreaming && path.StartsWith("http", StringComparison.Ordinal);
        if (isCached)
        {
            var error = AssetBundleError.None;
            yield return Download(path, filePath, failure => error = failure);
            if (error != AssetBundleError.None)
            {
                if (bNoError)
                    yield break;
                // A movie that is missing on the server must not hold the player here for good.
                if (isRetry)
                {
                    yield return AskSkipOrRetry("MOVIE_ERROR_TEXT", onRetry);
                    yield break;
                }
                var text = error == AssetBundleError.FileSaveFailed ? "NETWORK_00002" : "NETWORK_00003";
                yield return Tell(Size.M, "NETWORK_00001", text, "NETWORK_00004");
                onRetry();
                yield break;
            }
            path = LocalConfig.GetLocalPath(path);
        }

        var status = MovieStatus.None;
        yield return prepareProc(path, reported => status = reported, filePath);
        if (isCached && status == MovieStatus.ErrorVideo)
            MoviePlayer.ForgetHash(path);
        if (status == MovieStatus.FinishPrepare || bNoError)
            yield break;
        yield return AskSkipOrRetry(status == MovieStatus.TimeOut ? "MOVIE_TIMEOUT_TEXT" : "MOVIE_ERROR_TEXT", onRetry);
    }

    static IEnumerator AskSkipOrRetry(string textKey, Action onRetry)
    {
        var dialog = ModalManager.Open2Button(
            Size.S,
            "",
            LocalizeManager.Get(textKey),
            LocalizeManager.Get("MOVIE_TIMEOUT_SKIP_BUTTON"),
            null,
            LocalizeManager.Get("MOVIE_TIMEOUT_RETRY_BUTTON"),
            onRetry
        );
        yield return Wait.While(() => dialog.Exists());
    }

    /// <summary>Brings the movie into the cache unless the current one is there; ends any earlier download.</summary>
    static IEnumerator Download(string url, string filePath, Action<AssetBundleError> onError)
    {
        www?.Cancel();
        www = null;
        var cachePath = LocalConfig.GetLocalPath(url);
        if (!MoviePlayer.IsNeedDownload(url, cachePath))
            yield break;
        var transfer = WWW.Download(url, cachePath, default, AssetTypeId.Movie, filePath);
        www = transfer;
        try
        {
            yield return transfer;
            if (transfer.Error == AssetBundleError.None)
                MoviePlayer.WriteHash(url, cachePath);
            else
                onError(transfer.Error);
        }
        finally
        {
            transfer.Dispose();
            if (www == transfer)
                www = null;
        }
    }

    /// <summary>A one-button dialog, for which the loading overlay steps aside.</summary>
    static IEnumerator Tell(Size size, string? titleKey, string textKey, string buttonKey)
    {
        var wasLoading = LoadingManager.IsViewSimpleLoading;
        LoadingManager.SetSimpleLoading(false);
        var title = titleKey == null ? "" : LocalizeManager.Get(titleKey);
        var dialog = ModalManager.Open1Button(size, title, LocalizeManager.Get(textKey), LocalizeManager.Get(buttonKey), null);
        yield return Wait.While(() => dialog.Exists());
        LoadingManager.SetSimpleLoading(wasLoading);
    }
}
