namespace KITRA.Util.Still;

/// <summary>The two layers of a still on a screen, filled in by its template.</summary>
public abstract class StillObjBase<TView> : BehaviourBase
    where TView : Graphic
{
    public required TView chara;

    public abstract TView? StillBG { get; }
    public virtual TView? StillChara => chara;
}

/// <summary>A moving still as large as the screen.</summary>
public sealed class StillObjL : StillObjBase<AnimatedStill>
{
    public required AnimatedStill bgL;
    public override AnimatedStill? StillBG => bgL;

    /// <summary>The person comes sooner than the place, which would else shine through the face.</summary>
    public void FadeIn(float seconds, Action? onFinished = null)
    {
        chara.Alpha = 0;
        bgL.Alpha = 0;
        Fade(chara, 1, seconds / 2);
        Fade(bgL, 1, seconds)?.OnFinished(() => onFinished?.Invoke());
    }

    /// <summary>The person goes sooner than the place, or would stand beside whoever comes.</summary>
    public void FadeOut(float seconds)
    {
        Fade(chara, 0, seconds / 2);
        Fade(bgL, 0, seconds);
    }

    static Tween? Fade(AnimatedStill? layer, float alpha, float seconds) =>
        layer.Exists() ? Tween.Fade(layer.Node, alpha, seconds) : null;
}

/// <summary>A moving still on a card.</summary>
public sealed class StillObjS : StillObjBase<AnimatedStill>
{
    public required AnimatedStill bgS;
    public override AnimatedStill? StillBG => bgS;
}

/// <summary>The same picture without movement.</summary>
public sealed class ImageStillObjL : StillObjBase<RawPicture>
{
    public required RawPicture bgL;
    public override RawPicture? StillBG => bgL;
}
