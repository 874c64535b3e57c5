namespace KITRA.Common;

using System.Runtime.CompilerServices;
using Engine;
using VemraUtil;

/// <summary>One request for a view's picture. Only a view's newest request shows its picture, so a reused row never shows a stale one.</summary>
public readonly struct PictureRequest
{
    const float FadeSeconds = .16f;
    static readonly ConditionalWeakTable<RawPicture, StrongBox<int>> newest = [];

    readonly RawPicture? image;
    readonly Node? placeholder;
    readonly int number;

    PictureRequest(RawPicture? image, Node? placeholder, int number)
    {
        this.image = image;
        this.placeholder = placeholder;
        this.number = number;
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
        image.Texture = null;
        image.Alpha = 1;
        return new(image, placeholder, ++newest.GetOrCreateValue(image).Value);
    }

    /// <summary>Loads a single downloadable picture into a view. The callback runs in any case, also for an outdated request.</summary>
    public static void Load(string path, RawPicture? image, Node? placeholder = null, string tag = "", Action? onEnded = null)
    {
        var request = Begin(image, placeholder);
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
            null
        );
    }

    /// <summary>Shows the picture in place of the placeholder; false if there is none or the request is outdated.</summary>
    public bool Show(Texture? texture)
    {
        if (texture == null || !IsCurrent)
            return false;
        image!.Texture = texture;
        image.Node.Active = true;
        BehaviourBase.SetActive(placeholder, false);
        return true;
    }

    /// <summary>As <see cref="Show"/>, for a picture that covers its placeholder: it fades in over it.</summary>
    public bool FadeIn(Texture? texture)
    {
        if (!Show(texture))
            return false;
        if (!image!.IsActive || !placeholder.Exists())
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
