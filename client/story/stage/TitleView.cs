namespace KITRA.Adv;

/// <summary>The card with a story's title.</summary>
public sealed class TitleView : UIBase
{
    const float FadeTime = .5f;

    public required Group canvasGroup;
    public required Text text;
    public required ClipPlayer entrance;

    protected override void OnCreate() => canvasGroup.Alpha = 0;

    public IEnumerator On(string title)
    {
        Node.Active = true;
        text.Value = title.Replace(@"\n", "\n");
        entrance.Stop();
        entrance.Play();
        yield return Tween.Fade(canvasGroup.Node, 1, FadeTime);
    }

    public IEnumerator Off()
    {
        yield return Tween.Fade(canvasGroup.Node, 0, FadeTime);
        Node.Active = false;
    }
}
