namespace KITRA.Option.Sound;

/// <summary>The three channels of sound.</summary>
public enum VolumeType
{
    BGM,
    SE,
    Voice,
}
