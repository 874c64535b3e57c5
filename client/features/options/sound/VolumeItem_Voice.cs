namespace KITRA.Option.Sound;

using Sounds = global::Sound.Manager;

/// <summary>The row of the voices.</summary>
public sealed class VolumeItem_Voice : VolumeItem
{
    public override float Volume
    {
        get => Sounds.VolumeVoice;
        set => Sounds.VolumeVoice = value;
    }
    public override bool IsMute
    {
        get => Sounds.IsMuteVoice;
        set => Sounds.IsMuteVoice = value;
    }
    protected override (bool IsMute, float Volume) Saved
    {
        get => (Settings.IsMuteVoice, Settings.VolumeVoice);
        set => (Settings.IsMuteVoice, Settings.VolumeVoice) = value;
    }

    protected override void PlaySample() => Sounds.PlayVoice("VO002_home008_01", false);
}
