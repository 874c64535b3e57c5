namespace KITRA.Adv.Direction.Object;

/// <summary>Covers the screen with a colour for a moment.</summary>
public sealed class Flash : Base
{
    public Color color;

    protected override float DefaultTime => .1f;

    protected override IEnumerator Run()
    {
        if (screenFilter == null)
            yield break;
        yield return screenFilter.Flash(color);
        screenFilter.HidesNextStill = main.script is { IsStillNext: true };
        yield return Wait.Seconds(time);
    }

    protected override IEnumerator Undo()
    {
        if (screenFilter is not { HidesNextStill: true })
            yield return SwitchFilterOff();
    }
}
