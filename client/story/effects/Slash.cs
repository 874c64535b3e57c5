namespace KITRA.Adv.Direction.Object;

/// <summary>A blade of light across the whole screen.</summary>
public sealed class Slash : ClipEffect;
