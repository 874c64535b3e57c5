namespace KITRA.Option.Sound;

using Sounds = global::Sound.Manager;

/// <summary>The row of the sound effects.</summary>
public sealed class VolumeItem_SE : VolumeItem
{
    public override float Volume
    {
        get => Settings.VolumeSE;
        set
        {
            Settings.VolumeSE = value;
            Sounds.VolumeSE = value;
        }
    }
    public override bool IsMute
    {
        get => Settings.IsMuteSE;
        set
        {
            Settings.IsMuteSE = value;
            Sounds.IsMuteSE = value;
        }
    }

    protected override void PlaySample() => SePlayer.PlaySE(SeId.DecideBig, false);
}
