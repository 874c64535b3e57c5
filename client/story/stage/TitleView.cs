using System.Collections;
using Engine;

namespace KITRA.Adv;

/// <summary>The card with a story's title.</summary>
public sealed class TitleView : UIBase
{
    const float FadeTime = .5f;

    public Group? canvasGroup;
    public Text? text;
    public ClipPlayer? entrance;

    protected override void OnCreate() => canvasGroup?.Alpha = 0;

    public IEnumerator On(string title)
    {
        Node.Active = true;
        SetText(text, title.Replace(@"\n", "\n"));
        entrance?.Stop();
        entrance?.Play();
        if (canvasGroup != null)
            yield return Tween.Fade(canvasGroup.Node, 1, FadeTime);
    }

    public IEnumerator Off()
    {
        if (canvasGroup != null)
            yield return Tween.Fade(canvasGroup.Node, 0, FadeTime);
        Node.Active = false;
    }
}
