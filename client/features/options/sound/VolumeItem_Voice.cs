namespace KITRA.Option.Sound;

using Sounds = global::Sound.Manager;

/// <summary>The row of the voices.</summary>
public sealed class VolumeItem_Voice : VolumeItem
{
    public override float Volume
    {
        get => Settings.VolumeVoice;
        set
        {
            Settings.VolumeVoice = value;
            Sounds.VolumeVoice = value;
        }
    }
    public override bool IsMute
    {
        get => Settings.IsMuteVoice;
        set
        {
            Settings.IsMuteVoice = value;
            Sounds.IsMuteVoice = value;
        }
    }

    protected override void PlaySample() => Sounds.PlayVoice("VO002_home008_01", false);
}
