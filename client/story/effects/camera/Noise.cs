using Engine;
using KITRA.App;

namespace KITRA.Adv.Direction.Object;

/// <summary>Lays flickering grain over the picture.</summary>
public sealed class Noise : CameraFilter
{
    protected override CameraEffect? Effect => main.GetNoise(bBgOnly);

    protected override void OnFrame() => main?.GetNoise(bBgOnly)?.Strength = Luck.Range(.5f, .6f);
}
