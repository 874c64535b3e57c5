namespace KITRA.Adv.Direction.Object;

/// <summary>Lays flickering grain over the picture.</summary>
public sealed class Noise : CameraFilter
{
    // The game's luck would depend on how many frames it flickers.
    readonly Random flicker = new(0);

    protected override CameraEffect? Effect => main.GetNoise(bBgOnly);

    protected override void OnFrame() => main?.GetNoise(bBgOnly)?.Strength = .5f + .1f * flicker.NextSingle();
}
