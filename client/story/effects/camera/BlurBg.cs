namespace KITRA.Adv.Direction.Object;

/// <summary>Lets the background go out of focus.</summary>
public sealed class BlurBg : CameraFilter
{
    protected override float DefaultTime => .1f;
    protected override CameraEffect? Effect => main.GetBlur();

    protected override void Begin()
    {
        if (main.GetBlur() is not { } blur)
            return;
        blur.Size = 0;
        base.Begin();
        Tween.Run(Node, factor => blur.Size = blurSize * factor, time);
    }
}
