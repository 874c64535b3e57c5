namespace Sound;

/// <summary>How a new music takes over from the old one.</summary>
public enum BgmFadeType { CrossFade, FadeInOut, CutInOut }

/// <summary>Plays music, effects and voices. Being built: silent so far.</summary>
public sealed partial class Manager : BehaviourSingleton<Manager>
{
    public static string CurrentBgmId { get; private set; } = "";

    public static void PlayBGM(string id, BgmFadeType fadeType, float fadeTime, bool bLoop, string assetTag) => CurrentBgmId = id;
    public static void StopBGM(float fadeTime, bool bDestroy) => CurrentBgmId = "";
    public static void StopVoice() { }
    public static void PlaySE(string id, bool bLoop) { }
    public static void PlaySE(string id, string path, bool bLoop) { }
    public static void StopSE(string id) { }
    public static void FadeSE(string id, float duration, float volume) { }
    public static bool IsPlaySe(string id) => false;
}
