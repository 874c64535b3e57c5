namespace KITRA.Adv.Direction.Object;

/// <summary>Keeps an effect of a camera switched on while it runs.</summary>
public abstract class CameraFilter : Base
{
    protected abstract CameraEffect? Effect { get; }

    protected override void Begin() => SetEnable(Effect, true);

    protected override IEnumerator Undo()
    {
        SetEnable(Effect, false);
        yield break;
    }
}
