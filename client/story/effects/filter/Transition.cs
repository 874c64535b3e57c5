namespace KITRA.Adv.Direction.Object;

/// <summary>Turns the screen filter like blinds over two seconds.</summary>
public abstract class Transition : Base
{
    protected abstract void OnUpdate(float factor);

    protected override void Begin()
    {
        screenFilter?.Show(directionColor);
        screenFilter?.Material = new Material("UI/Blinds") { ["_Cutoff"] = 1 };
        OnUpdate(0);
    }

    protected override IEnumerator Run()
    {
        yield return Tween.Run(Node, OnUpdate, 2);
        yield return null;
    }
}

/// <summary>The blinds open.</summary>
public sealed class BlindIn : Transition
{
    protected override void OnUpdate(float factor) => screenFilter?.SetFloat("_Range", factor);

    protected override IEnumerator Undo() => SwitchFilterOff();
}

/// <summary>The blinds close and stay closed.</summary>
public sealed class BlindOut : Transition
{
    protected override void OnUpdate(float factor) => screenFilter?.SetFloat("_Range", 1 - factor);

    protected override IEnumerator Undo() => ClearStage();
}
