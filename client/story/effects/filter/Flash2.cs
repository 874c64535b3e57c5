namespace KITRA.Adv.Direction.Object;

/// <summary>A flash that turns from one colour into another.</summary>
public sealed class Flash2 : Base
{
    public Color color1,
        color2;

    protected override float DefaultTime => .5f;

    protected override IEnumerator Run()
    {
        if (screenFilter is not { } filter)
            yield break;
        yield return filter.Flash(color1);
        yield return Wait.Seconds(time / 2);
        yield return Tween.Run(Node, factor => filter.Color = Color.Lerp(color1, color2, factor), time / 2);
    }

    protected override IEnumerator Undo() => SwitchFilterOff();
}
