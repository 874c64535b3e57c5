namespace KITRA.Option.Sound;

using Sounds = global::Sound.Manager;

/// <summary>The row of the sound effects.</summary>
public sealed class VolumeItem_SE : VolumeItem
{
    public override float Volume
    {
        get => Sounds.VolumeSE;
        set => Sounds.VolumeSE = value;
    }
    public override bool IsMute
    {
        get => Sounds.IsMuteSE;
        set => Sounds.IsMuteSE = value;
    }
    protected override (bool IsMute, float Volume) Saved
    {
        get => (Settings.IsMuteSE, Settings.VolumeSE);
        set => (Settings.IsMuteSE, Settings.VolumeSE) = value;
    }

    protected override void PlaySample() => SePlayer.PlaySE(SeId.DecideBig, false);
}
