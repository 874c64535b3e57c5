namespace KITRA.Adv.Direction.Object;

/// <summary>Turns the picture brown, as in a memory.</summary>
public sealed class Sepia : CameraFilter
{
    protected override CameraEffect? Effect => main.GetSepiaTone(bBgOnly);
}
