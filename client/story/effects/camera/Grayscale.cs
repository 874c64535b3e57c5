namespace KITRA.Adv.Direction.Object;

/// <summary>Takes the colours away.</summary>
public sealed class Grayscale : CameraFilter
{
    protected override CameraEffect? Effect => main.GetGrayscale(bBgOnly);
}
