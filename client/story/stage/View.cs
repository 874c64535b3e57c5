using System.Collections;
using Engine;

namespace KITRA.Adv.Bg;

/// <summary>Shows a background, in two planes that slide against each other where it has them.</summary>
public sealed class View : UIBase
{
    public RawPicture? image;
    public Picture? near;

    public void Init(Texture tex, float a, Sprite? nearPlane = null)
    {
        SetTexture(image, tex);
        SetColor(image, Color.White);
        SetSprite(near, nearPlane);
        SetActive(near, nearPlane != null);
        Tween.Fade(Node, a, 0);
    }

    public IEnumerator Fade(float destAlpha, float fadeTime)
    {
        if (image != null)
            yield return Tween.Fade(Node, destAlpha, fadeTime);
    }
}
