namespace KITRA.Option.Sound;

using Sounds = global::Sound.Manager;

/// <summary>The row of the music.</summary>
public sealed class VolumeItem_BGM : VolumeItem
{
    public override float Volume
    {
        get => Sounds.VolumeBGM;
        set => Sounds.VolumeBGM = value;
    }
    public override bool IsMute
    {
        get => Sounds.IsMuteBGM;
        set => Sounds.IsMuteBGM = value;
    }
    protected override (bool IsMute, float Volume) Saved
    {
        get => (Settings.IsMuteBGM, Settings.VolumeBGM);
        set => (Settings.IsMuteBGM, Settings.VolumeBGM) = value;
    }
}
