namespace KITRA.Adv.Direction.Object;

/// <summary>Fades the screen filter, over one second unless told.</summary>
public abstract class Fade : Base
{
    protected abstract void OnUpdate(float factor);

    protected override void Begin()
    {
        screenFilter?.Show(directionColor);
        OnUpdate(0);
    }

    protected override IEnumerator Run()
    {
        yield return Tween.Run(Node, OnUpdate, time);
    }
}

/// <summary>The stage appears out of a colour.</summary>
public sealed class FadeIn : Fade
{
    protected override void OnUpdate(float factor) => screenFilter?.Alpha = 1 - factor;

    protected override IEnumerator Undo() => SwitchFilterOff();
}

/// <summary>The stage sinks into a colour, which stays.</summary>
public sealed class FadeOut : Fade
{
    protected override void OnUpdate(float factor) => screenFilter?.Alpha = factor;

    protected override IEnumerator Undo() => ClearStage();
}
