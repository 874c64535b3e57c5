namespace KITRA.SceneTouch;

using Sound;

/// <summary>Music, effects and voices of a visit. The music ends with it.</summary>
public sealed class TouchSoundSystem : BehaviourBase
{
    public static void PlayBGM() => Manager.PlayBGM("bgm007", BgmFadeType.FadeInOut, 0, true, "");

    public static void StopBGM(float fadeTime, bool bDestroy) => Manager.StopBGM(fadeTime, bDestroy);

    public static void PlaySE(SeId seId, bool bLoop = false)
    {
        if (seId != SeId.Invalid)
            SePlayer.PlaySE(seId, bLoop);
    }

    public static void StopSE(SeId seId)
    {
        if (seId != SeId.Invalid)
            SePlayer.StopSE(seId);
    }

    public static void PlayVoice(string voicePath, bool isOverLap)
    {
        if (voicePath != SceneTouch.DummyVoiceKey)
            Manager.PlayVoice(voicePath, isOverLap);
    }

    protected override void OnDestroy()
    {
        if (Manager.IsExistInstance)
            StopBGM(0, true);
        base.OnDestroy();
    }
}
