namespace KITRA.Common.Loading;

using SkiaSharp;
using VemraUtil.Scene;

/// <summary>The old screen, giving way to the new one once the loading overlay has gone. It takes no touches.</summary>
public sealed class Dissolve : UIBase
{
    public required RawPicture image;
    public required ClipPlayer player;
    public required Node goBlackFilter;

    /// <summary>The picture is its own from now on.</summary>
    public static void Show(SKImage picture, bool isDimmed, Node parent)
    {
        if (Templates.Load<Dissolve>("Loading/Dissolve", parent) is { image: { } view } made)
        {
            view.Image = picture;
            InFront.Uncover(made);
            made.goBlackFilter.Active = isDimmed;
            // Another screen comes: it gets dark first, as neither could be made out through the other.
            if (isDimmed)
                made.player.Play("Dusk");
        }
        else
            picture.Dispose();
    }

    protected override void OnCreate() => SceneManager.SetCanvasCamera(Node, true);

    protected override IEnumerator? OnFirstFrame() => Leave();

    IEnumerator Leave()
    {
        while (player is { IsPlaying: true })
            yield return null;
        Node.Destroy();
    }

    protected override void OnDestroy()
    {
        image.Image?.Dispose();
        image.Image = null;
        base.OnDestroy();
    }
}
