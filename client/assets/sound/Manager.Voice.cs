namespace Sound;

using KITRA.AssetBundle;

public sealed partial class Manager
{
    /// <summary>Voices over one another are cries of a duel, where the song comes first.</summary>
    const float CryLevel = .6f;

    SoundObject? currentVoice;
    Routine? coLoadVoice;
    int voiceLoads;

    SoundObject? Voice => currentVoice.Exists() ? currentVoice : null;

    /// <summary>Lips move by it.</summary>
    public static SoundPlayer? CurrentVoiceSource => Instance.Voice?.Player;

    public static bool IsLoadVoice => Instance.voiceLoads > 0;

    public static bool isPlayVoice() => IsLoadVoice || Instance.Voice is { IsPlaying: true };

    public static bool IsPlayVoice(string voiceId) =>
        IsLoadVoice || Instance.Voice is { IsPlaying: true } voice && voice.Id == voiceId;

    /// <summary>An overlapping voice always plays to its end; any other is cut off by the next.</summary>
    public static void PlayVoice(string? id, bool isOverlap)
    {
        if (string.IsNullOrEmpty(id))
            return;
        LastRequest = Clock.RealTime;
        var manager = Instance;
        manager.coLoadVoice?.Stop();
        var load = manager.StartRoutine(manager.LoadVoice(id, isOverlap));
        if (!isOverlap)
            manager.coLoadVoice = load;
    }

    public static void PlayVoice(string id, AudioClip? clip, bool isOverlap)
    {
        Instance.coLoadVoice?.Stop();
        Instance.Speak(id, clip, isOverlap);
    }

    /// <summary>Also one that is still being loaded.</summary>
    public static void StopVoice()
    {
        Instance.coLoadVoice?.Stop();
        Remove(ref Instance.currentVoice);
    }

    IEnumerator LoadVoice(string id, bool isOverlap)
    {
        voiceLoads++;
        try
        {
            var load = Load(Utility.GetVoiceAssetBundleName(id), id, "");
            yield return load;
            Speak(id, load.GetAsset<AudioClip>(), isOverlap);
        }
        finally
        {
            voiceLoads--;
        }
    }

    void Speak(string id, AudioClip? clip, bool isOverlap)
    {
        Remove(ref currentVoice);
        if (clip == null)
            return;
        var voice = Make("Voice");
        voice.Init(SoundType.SE, id);
        voice.IsDestroyIfFinished = true;
        if (isOverlap)
            voice.PlayOneShot(clip, false, fVoiceVolume * CryLevel, bMuteVoice);
        else
        {
            voice.Play(clip, false, fVoiceVolume, bMuteVoice);
            currentVoice = voice;
        }
    }
}
