namespace Sound;

using Engine;
using Bundles = AssetBundles.Manager;

/// <summary>Plays everything that sounds: one music, any number of effects, one voice and the sound of a film.</summary>
public sealed partial class Manager : BehaviourSingleton<Manager>
{
    bool bMuteBGM, bMuteSE, bMuteVoice;
    float fBgmVolume = 1, fSeVolume = 1, fVoiceVolume = 1;

    public static bool IsMuteBGM
    {
        get => Instance.bMuteBGM;
        set
        {
            Instance.bMuteBGM = value;
            if (Instance.Bgm is { } bgm) bgm.IsMute = value;
        }
    }

    /// <summary>Holds for running loops too; short effects that play already run out.</summary>
    public static bool IsMuteSE
    {
        get => Instance.bMuteSE;
        set
        {
            Instance.bMuteSE = value;
            foreach (var se in Instance.loopSes) se.IsMute = value;
        }
    }

    public static bool IsMuteVoice
    {
        get => Instance.bMuteVoice;
        set
        {
            Instance.bMuteVoice = value;
            if (Instance.Voice is { } voice) voice.IsMute = value;
        }
    }

    public static float VolumeBGM
    {
        get => Instance.fBgmVolume;
        set
        {
            if (Instance.fBgmVolume == (value = Math.Clamp(value, 0, 1))) return;
            Instance.fBgmVolume = value;
            // A music that is on its way out stays on it.
            if (Instance.Bgm is { } bgm && !(bgm.IsFading && bgm.TargetVolume == 0)) bgm.SetVolume(value);
        }
    }

    public static float VolumeSE
    {
        get => Instance.fSeVolume;
        set
        {
            if (Instance.fSeVolume == (value = Math.Clamp(value, 0, 1))) return;
            Instance.fSeVolume = value;
            foreach (var se in Instance.loopSes) se.Volume = value;
        }
    }

    public static float VolumeVoice
    {
        get => Instance.fVoiceVolume;
        set
        {
            if (Instance.fVoiceVolume == (value = Math.Clamp(value, 0, 1))) return;
            Instance.fVoiceVolume = value;
            if (Instance.Voice is { } voice) voice.Volume = value;
        }
    }

    /// <summary>Silences music and loops at once.</summary>
    public static void Initialize()
    {
        var manager = Instance;
        manager.coPlayBgm?.Stop();
        manager.Bgm?.Node.Destroy();
        manager.currentBgm = null;
        foreach (var se in manager.loopSes)
            if (se.Exists()) se.Node.Destroy();
        manager.loopSes.Clear();
    }

    SoundObject Make(string name) => Node.Create(name, Node).Add<SoundObject>();

    static void Remove(ref SoundObject? sound)
    {
        if (sound.Exists())
        {
            sound.Stop();
            sound.Node.Destroy();
        }
        sound = null;
    }

    /// <summary>A clip lies under its id in a bundle of its own. One that cannot be had is silent.</summary>
    static AssetBundles.Operation Load(string bundle, string id, string tag) => Bundles.LoadAsset(bundle, id, typeof(AudioClip), tag);
}
