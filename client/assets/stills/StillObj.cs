namespace KITRA.Util.Still;

using Engine;

/// <summary>The two layers of a still on a screen, filled in by its template.</summary>
public abstract class StillObjBase<TView> : BehaviourBase
    where TView : Graphic
{
    public TView? chara;

    public abstract TView? StillBG { get; }
    public virtual TView? StillChara => chara;
}

/// <summary>A moving still as large as the screen.</summary>
public sealed class StillObjL : StillObjBase<AnimatedStill>
{
    public AnimatedStill? bgL;
    public override AnimatedStill? StillBG => bgL;

    /// <summary>The person comes sooner than the place, which would else shine through the face.</summary>
    public void FadeIn(float seconds, Action? onFinished = null)
    {
        Fade(chara, seconds / 2);
        Fade(bgL, seconds)?.OnFinished(() => onFinished?.Invoke());
    }

    static Tween? Fade(AnimatedStill? layer, float seconds)
    {
        layer?.Alpha = 0;
        return layer.Exists() ? Tween.Fade(layer.Node, 1, seconds) : null;
    }
}

/// <summary>A moving still on a card.</summary>
public sealed class StillObjS : StillObjBase<AnimatedStill>
{
    public AnimatedStill? bgS;
    public override AnimatedStill? StillBG => bgS;
}

/// <summary>The same picture without movement.</summary>
public sealed class ImageStillObjL : StillObjBase<RawPicture>
{
    public RawPicture? bgL;
    public override RawPicture? StillBG => bgL;
}
