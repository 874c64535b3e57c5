namespace KITRA.Adv.Direction.Object;

/// <summary>Lays a half-clear colour over the stage.</summary>
public sealed class Overlay : Base
{
    protected override void Begin() => screenFilter?.Show(directionColor.WithAlpha(.5f));

    protected override IEnumerator Undo() => SwitchFilterOff();
}
