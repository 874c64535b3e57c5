namespace KITRA.Option.Sound;

using Sounds = global::Sound.Manager;

/// <summary>The row of the music.</summary>
public sealed class VolumeItem_BGM : VolumeItem
{
    public override float Volume
    {
        get => Settings.VolumeBGM;
        set
        {
            Settings.VolumeBGM = value;
            Sounds.VolumeBGM = value;
        }
    }
    public override bool IsMute
    {
        get => Settings.IsMuteBGM;
        set
        {
            Settings.IsMuteBGM = value;
            Sounds.IsMuteBGM = value;
        }
    }
}
