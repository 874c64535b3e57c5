namespace KITRA.Common;

using System.Runtime.CompilerServices;
using VemraUtil;

/// <summary>One request for a view's picture. Only a view's newest request shows its picture, so a reused row never shows a stale one.</summary>
public readonly struct PictureRequest
{
    const float FadeSeconds = .16f;

    /// <summary>Longer than a load from the disk takes, and too short for a tap to seem ignored.</summary>
    const float LongestWait = .3f;
    static readonly ConditionalWeakTable<RawPicture, StrongBox<int>> newest = [];

    readonly RawPicture? image;
    readonly Node? placeholder;
    readonly int number;
    readonly long frame;

    PictureRequest(RawPicture? image, Node? placeholder, int number)
    {
        this.image = image;
        this.placeholder = placeholder;
        this.number = number;
        frame = Clock.Frame;
    }

    /// <summary>The view still exists and has asked for nothing else since.</summary>
    public bool IsCurrent => image.Exists() && newest.GetOrCreateValue(image).Value == number;

    /// <summary>Empties the view, shows its placeholder and outdates its earlier requests.</summary>
    public static PictureRequest Begin(RawPicture? image, Node? placeholder = null)
    {
        BehaviourBase.SetActive(placeholder, true);
        if (!image.Exists())
            return default;
        Tween.Of(image.Node, TweenKind.Call)?.Stop();
        Tween.Of(image.Node, TweenKind.Alpha)?.Stop();
        image.Texture = null;
        image.Alpha = 1;
        return new(image, placeholder, ++newest.GetOrCreateValue(image).Value);
    }

    /// <summary>Outdates the view's earlier requests, but leaves what it shows until the new picture is there.</summary>
    public static PictureRequest BeginInPlace(RawPicture? image) =>
        image.Exists() ? new(image, null, ++newest.GetOrCreateValue(image).Value) : default;

    /// <summary>Loads a single downloadable picture into a view. The callback runs in any case, also for an outdated request.</summary>
    public static void Load(string path, RawPicture? image, Node? placeholder = null, string tag = "", Action? onEnded = null) =>
        Load(path, Begin(image, placeholder), tag, onEnded);

    /// <summary>As <see cref="Load(string, RawPicture?, Node?, string, Action?)"/>, for a view that changes its picture in plain sight.</summary>
    public static void LoadInPlace(string path, RawPicture? image, string tag = "", Action? onEnded = null) =>
        Load(path, BeginInPlace(image), tag, onEnded);

    static void Load(string path, PictureRequest request, string tag, Action? onEnded) =>
        GeneralImageManager.Load(
            path,
            texture =>
            {
                request.Show(texture);
                onEnded?.Invoke();
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            tag,
            false,
            error =>
            {
                if (error == AssetBundles.AssetBundleError.DownloadFailed && GeneralImageManager.IsListed(path))
                    MissedPictures.Add(request, () => Load(path, request, tag, null));
            },
            request.image?.Node
        );

    /// <summary>Waits a moment for the pictures asked for below a node, so that a dialog does not come in with empty tiles.</summary>
    public static IEnumerator Arrival(Node node)
    {
        var end = Clock.UnscaledTime + LongestWait;
        while (Clock.UnscaledTime < end && node.GetAll<RawPicture>(hidden: false).Exists(IsAwaited))
            yield return null;
    }

    static bool IsAwaited(RawPicture view) => view.Texture == null && newest.TryGetValue(view, out _);

    /// <summary>Shows the picture in place of the placeholder; false if there is none or the request is outdated.</summary>
    public bool Show(Texture? texture)
    {
        if (!IsCurrent)
            return false;
        image!.Texture = texture;
        if (texture == null)
            return false;
        image.Node.Active = true;
        BehaviourBase.SetActive(placeholder, false);
        return true;
    }

    /// <summary>As <see cref="Show"/>, for a picture that covers its placeholder: one that comes late fades in over it.</summary>
    public bool FadeIn(Texture? texture)
    {
        if (!Show(texture))
            return false;
        if (frame == Clock.Frame || !image!.IsActive || !placeholder.Exists())
            return true;
        var view = image;
        var below = placeholder;
        view.Alpha = 0;
        below.Active = true;
        Tween.Run(
            view.Node,
            share =>
            {
                view.Alpha = share;
                BehaviourBase.SetActive(below, share < 1);
            },
            FadeSeconds
        );
        return true;
    }
}
