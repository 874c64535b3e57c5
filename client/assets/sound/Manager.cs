namespace Sound;

using Bundles = AssetBundles.Manager;

/// <summary>Plays everything that sounds: one music, any number of effects, one voice and the sound of a film.</summary>
public sealed partial class Manager : BehaviourSingleton<Manager>
{
    /// <summary>Music and films are recorded louder than voices and effects, but must let them be heard.</summary>
    public const float MusicLevel = .7f;

    bool bMuteBGM,
        bMuteSE,
        bMuteVoice;
    float fBgmVolume = 1,
        fSeVolume = 1,
        fVoiceVolume = 1;

    /// <summary>When an effect or a voice was last asked for, in seconds of real time.</summary>
    public static double LastRequest { get; private set; }

    public static bool IsMuteBGM
    {
        get => Instance.bMuteBGM;
        set => SetMute(ref Instance.bMuteBGM, value, Instance.currentBgm);
    }

    /// <summary>Holds for running loops too; short effects that play already run out.</summary>
    public static bool IsMuteSE
    {
        get => Instance.bMuteSE;
        set => SetMute(ref Instance.bMuteSE, value, Instance.loopSes);
    }

    public static bool IsMuteVoice
    {
        get => Instance.bMuteVoice;
        set => SetMute(ref Instance.bMuteVoice, value, Instance.currentVoice);
    }

    public static float VolumeBGM
    {
        get => Instance.fBgmVolume;
        set => SetVolume(ref Instance.fBgmVolume, value, Instance.currentBgm);
    }
    public static float VolumeSE
    {
        get => Instance.fSeVolume;
        set => SetVolume(ref Instance.fSeVolume, value, Instance.loopSes);
    }
    public static float VolumeVoice
    {
        get => Instance.fVoiceVolume;
        set => SetVolume(ref Instance.fVoiceVolume, value, Instance.currentVoice);
    }

    static void SetMute(ref bool setting, bool value, params IEnumerable<SoundObject?> playing)
    {
        setting = value;
        foreach (var sound in playing)
            sound?.IsMute = value;
    }

    static void SetVolume(ref float setting, float value, params IEnumerable<SoundObject?> playing)
    {
        value = Math.Clamp(value, 0, 1);
        if (setting == value)
            return;
        setting = value;
        // A sound that is on its way out stays on it.
        foreach (var sound in playing)
            if (sound is not { IsFading: true, TargetVolume: 0 })
                sound?.SetVolume(value);
    }

    /// <summary>Silences music and loops at once.</summary>
    public static void Initialize()
    {
        var manager = Instance;
        manager.coPlayBgm?.Stop();
        manager.NotePlace();
        manager.Bgm?.Node.Destroy();
        manager.currentBgm = null;
        StopAllSE();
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
    static AssetBundles.Operation Load(string bundle, string id, string tag) =>
        Bundles.LoadAsset(bundle, id, typeof(AudioClip), tag);
}
