namespace KITRA.Data;

using Sounds = Sound.Manager;

public partial class UserData
{
    partial void PushSoundSetting()
    {
        (Sounds.IsMuteBGM, Sounds.IsMuteSE, Sounds.IsMuteVoice) = (IsMuteBGM, IsMuteSE, IsMuteVoice);
        (Sounds.VolumeBGM, Sounds.VolumeSE, Sounds.VolumeVoice) = (VolumeBGM, VolumeSE, VolumeVoice);
    }
}
