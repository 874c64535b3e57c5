namespace KITRA.Common.Card;

using Names = KITRA.AssetBundle.Utility;

/// <summary>Loads the pictures of cards, and hosts the loads so that they outlive the screen that asked.</summary>
public sealed class CardLoader : BehaviourSingleton<CardLoader>
{
    internal const string assetSName = "Card_S_{0}_{1}",
        assetMName = "Card_M_{0}_{1}",
        assetLSName = "Card_LS_{0}_{1}";

    /// <summary>Set when a small, medium or large-small load starts, cleared when any of them ends.</summary>
    public static bool isloading;

    public static void LoadCardSTexture(
        string code,
        int imageId,
        RawPicture? rawImage,
        Action? iconLoaded = null,
        Picture? rawImageDefault = null,
        string tagName = ""
    ) => Show(assetSName, code, imageId, rawImage, rawImageDefault, tagName, iconLoaded);

    /// <summary><paramref name="onFinished"/> runs only with a picture, <paramref name="iconLoaded"/> in any case.</summary>
    public static void LoadCardSTextureWithCallback(
        string code,
        int imageId,
        Action<Texture>? onFinished,
        Action? iconLoaded = null,
        string tagName = ""
    ) => StartCoroutineByInstance(Load(assetSName, code, imageId, tagName, onFinished, iconLoaded));

    public static void LoadCardMTexture(string code, int imageId, RawPicture? rawImage, Picture? rawImageDefault = null) =>
        Show(assetMName, code, imageId, rawImage, rawImageDefault);

    public static IEnumerator LoadCardLS(string? code, int imageId, RawPicture? rawImage, Picture? rawImageDefault = null)
    {
        if (!string.IsNullOrEmpty(code))
            yield return Load(assetLSName, code, imageId, "", Into(rawImage, rawImageDefault), null);
    }

    public static IEnumerator LoadCardLSWithCallback(string? code, int imageId, Action<Texture>? onFinished)
    {
        if (!string.IsNullOrEmpty(code))
            yield return Load(assetLSName, code, imageId, "", onFinished, null);
    }

    /// <summary>Drops the download of a card's pictures unless it is already running.</summary>
    public static void Cancel(int cardId)
    {
        if (CardFace.Find(cardId) is { IsKnown: true } card)
            AssetBundles.Manager.ClearQueue(Names.GetCardAssetBundleName(card.Code));
    }

    static Action<Texture> Into(RawPicture? rawImage, Picture? rawImageDefault)
    {
        var request = PictureRequest.Begin(rawImage, rawImageDefault?.Node);
        return texture => request.FadeIn(texture);
    }

    /// <summary>A picture that the server does not give now is asked for again, as long as its view waits for it.</summary>
    static void Show(
        string assetName,
        string code,
        int imageId,
        RawPicture? view,
        Picture? placeholder,
        string tag = "",
        Action? onEnded = null
    )
    {
        var request = PictureRequest.Begin(view, placeholder?.Node);
        Ask(onEnded);

        void Ask(Action? onEnded) =>
            StartCoroutineByInstance(
                Load(assetName, code, imageId, tag, texture => request.FadeIn(texture), onEnded, onMissed: AskLater)
            );

        void AskLater() => MissedPictures.Add(request, () => Ask(null));
    }

    static IEnumerator Load(
        string assetName,
        string code,
        int imageId,
        string tag,
        Action<Texture>? onPicture,
        Action? onEnded,
        Action? onMissed = null
    )
    {
        isloading = true;
        try
        {
            yield return Fetch(assetName, code, imageId, tag, onPicture, onMissed);
            onEnded?.Invoke();
        }
        finally
        {
            isloading = false;
        }
    }

    /// <param name="onMissed">Told if the server could not be reached.</param>
    internal static IEnumerator Fetch(
        string assetName,
        string code,
        int imageId,
        string tag,
        Action<Texture>? onPicture,
        Action? onMissed = null
    )
    {
        var load = AssetBundles.Manager.LoadAsset(
            Names.GetCardAssetBundleName(code),
            string.Format(assetName, code, imageId),
            null,
            tag
        );
        yield return load;
        if (load.Error == AssetBundles.AssetBundleError.DownloadFailed)
            onMissed?.Invoke();
        if (load.Error != AssetBundles.AssetBundleError.None)
            yield break;
        if (load.GetAsset<Texture>() is { } texture)
            onPicture?.Invoke(texture);
    }
}
