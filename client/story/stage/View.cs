namespace KITRA.Adv.Bg;

/// <summary>Shows a background, in two planes that slide against each other where it has them.</summary>
public sealed class View : UIBase
{
    public required RawPicture image;
    public required Picture near;

    public void Init(Texture tex, float a, Sprite? nearPlane = null)
    {
        image.Texture = tex;
        image.Color = Color.White;
        near.Sprite = nearPlane;
        near.Node.Active = nearPlane != null;
        Tween.Fade(Node, a, 0);
    }

    public IEnumerator Fade(float destAlpha, float fadeTime)
    {
        yield return Tween.Fade(Node, destAlpha, fadeTime);
    }
}
