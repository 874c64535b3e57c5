namespace Sound;

using KITRA.AssetBundle;

public sealed partial class Manager
{
    readonly List<SoundObject> allSes = [],
        loopSes = [];
    readonly List<(string Id, Routine Load)> loopLoads = [];

    /// <summary>The frame and the moment in which each effect was last started.</summary>
    readonly Dictionary<string, (long Frame, double Time)> starts = [];

    public static void PlaySE(string id, bool bLoop)
    {
        LastRequest = Clock.RealTime;
        var manager = Instance;
        var load = manager.StartRoutine(manager.LoadEffect(id, bLoop));
        manager.loopLoads.RemoveAll(static x => !x.Load.IsRunning);
        if (bLoop)
            manager.loopLoads.Add((id, load));
    }

    public static void PlaySE(string id, AudioClip? clip, bool bLoop, float fadeTime = 0)
    {
        LastRequest = Clock.RealTime;
        var manager = Instance;
        manager.allSes.RemoveAll(static x => !x.Exists());
        if (clip == null || (!bLoop && manager.HasJustStarted(id, clip)))
            return;
        manager.starts[id] = (Clock.Frame, Clock.RealTime);
        var se = manager.Make("SE");
        se.Init(SoundType.SE, id);
        se.IsDestroyIfFinished = true;
        if (!clip.IsLong)
            se.Tune(manager.askedPiece?.EffectTuning ?? 0);
        se.Play(clip, bLoop, fadeTime > 0 ? 0 : manager.fSeVolume, manager.bMuteSE);
        if (fadeTime > 0)
            se.Fade(manager.fSeVolume, fadeTime);
        manager.allSes.Add(se);
        if (bLoop)
            manager.loopSes.Add(se);
    }

    /// <summary>
    /// Started again within a sixth of its length, an effect is not heard twice but once and louder: new cards rise many levels
    /// in a second. Rewards and stars follow one another more slowly, and each is heard.
    /// </summary>
    bool HasJustStarted(string id, AudioClip clip) =>
        starts.TryGetValue(id, out var last) && Clock.RealTime < last.Time + clip.Seconds / 6;

    public static bool HasPlayedSince(string id, long frame) =>
        Instance.starts.TryGetValue(id, out var last) && last.Frame >= frame;

    IEnumerator LoadEffect(string id, bool bLoop)
    {
        var load = Load(Utility.GetSeAssetBundleName(id), id, "");
        yield return load;
        PlaySE(id, load.GetAsset<AudioClip>(), bLoop);
    }

    /// <summary>Ends the loops of this id, also one that is still being loaded; short effects run out.</summary>
    public static void StopSE(string id) => StopLoops(x => x == id);

    public static void StopAllSE() => StopLoops(_ => true);

    /// <summary>Ends the loops of this id softly.</summary>
    public static void FadeOutSE(string id, float seconds) => FadeOutLoops(x => x == id, seconds);

    public static void FadeOutAllSE(float seconds) => FadeOutLoops(_ => true, seconds);

    static void StopLoops(Predicate<string> which)
    {
        foreach (var se in TakeLoops(which))
        {
            Instance.loopSes.Remove(se);
            if (se.Exists())
                se.Node.Destroy();
        }
    }

    static void FadeOutLoops(Predicate<string> which, float seconds)
    {
        foreach (var se in TakeLoops(which))
            if (se.Exists())
                se.StartRoutine(FadeOut(se, seconds));
    }

    /// <summary>The loops of these ids, after dropping those that have not begun: nobody would stop them later.</summary>
    static List<SoundObject> TakeLoops(Predicate<string> which)
    {
        foreach (var (_, load) in Instance.loopLoads.FindAll(x => which(x.Id)))
            load.Stop();
        return Instance.loopSes.FindAll(x => which(x.Id));
    }

    static IEnumerator FadeOut(SoundObject se, float seconds)
    {
        se.Fade(0, seconds);
        yield return Wait.While(() => se.IsFading);
        Instance.loopSes.Remove(se);
        se.Node.Destroy();
    }

    public static bool IsPlaySe(string id) => Instance.allSes.Exists(x => x.Exists() && x.Id == id);

    /// <summary>Of effects and voices.</summary>
    public static void FadeSE(string id, float duration, float volume)
    {
        foreach (var sound in Instance.Node.GetAll<SoundObject>())
            if (sound.SoundType == SoundType.SE && sound.Id == id)
                sound.Fade(volume, duration);
    }
}
