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
