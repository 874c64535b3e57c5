namespace KITRA.Option;

/// <summary>How much of the cat's corner a page shows.</summary>
public enum CatPose
{
    Lively,
    Still,
    LampOnly,
    Away,
}

/// <summary>The cat at her mixing desk beside the pages.</summary>
public sealed class DeskCat : UIBase
{
    const float FadeSeconds = .2f;

    public required Group lamp,
        figure;
    public required ClipPlayer idle,
        gestures;

    public void Show(CatPose pose, bool bImmediate = false)
    {
        Fade(lamp, pose != CatPose.Away, bImmediate);
        Fade(figure, pose is CatPose.Lively or CatPose.Still, bImmediate);
        if (pose is CatPose.Still or CatPose.Away)
            idle.Play("Rest");
        else if (!idle.IsPlayingClip("Idle"))
            idle.Play("Idle");
    }

    public void Nod() => gestures.Play("Nod");

    public void PullLever() => gestures.Play("Pull");

    static void Fade(Group group, bool isShown, bool bImmediate)
    {
        var from = group.Alpha;
        var to = isShown ? 1 : 0;
        Tween.Of(group.Node, TweenKind.Call)?.Stop();
        if (bImmediate)
            group.Alpha = to;
        else if (from != to)
            Tween.Run(group.Node, share => group.Alpha = float.Lerp(from, to, share), FadeSeconds);
    }
}
