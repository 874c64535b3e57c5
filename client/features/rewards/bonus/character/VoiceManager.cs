namespace KITRA.LoginBonus;

/// <summary>The voice of the person on a stamp card.</summary>
public static class VoiceManager
{
    /// <summary>Cuts the line before it, also when this one has no voice.</summary>
    public static void PlayVoice(string fileName, bool isOverlap)
    {
        if (Sound.Manager.isPlayVoice())
            Sound.Manager.StopVoice();
        if (fileName != "")
            Sound.Manager.PlayVoice(fileName, isOverlap);
    }
}
