namespace Sound;

using System.Collections;
using Engine;
using KITRA.AssetBundle;

public sealed partial class Manager
{
    readonly List<SoundObject> allSes = [],
        loopSes = [];
    SoundObject? movieSound;

    public static void PlaySE(string id, bool bLoop) => Instance.StartRoutine(Instance.LoadEffect(id, bLoop));

    public static void PlaySE(string id, AudioClip? clip, bool bLoop)
    {
        var manager = Instance;
        manager.allSes.RemoveAll(static x => !x.Exists());
        if (clip == null || (!bLoop && manager.HasJustStarted(id)))
            return;
        var se = manager.Make("SE");
        se.Init(SoundType.SE, id);
        se.IsDestroyIfFinished = true;
        se.Play(clip, bLoop, manager.fSeVolume, manager.bMuteSE);
        manager.allSes.Add(se);
        if (bLoop)
            manager.loopSes.Add(se);
    }

    /// <summary>Two starts of one effect in a frame would be heard as one at twice the volume.</summary>
    bool HasJustStarted(string id) => allSes.Exists(x => x.Id == id && x.StartFrame == Clock.Frame && x.IsPlaying);

    IEnumerator LoadEffect(string id, bool bLoop)
    {
        var load = Load(Utility.GetSeAssetBundleName(id), id, "");
        yield return load;
        PlaySE(id, load.GetAsset<AudioClip>(), bLoop);
    }

    /// <summary>Ends the loops of this id; short effects run out.</summary>
    public static void StopSE(string id) => StopLoops(x => x.Id == id);

    /// <summary>Ends the loops of this id softly.</summary>
    public static void FadeOutSE(string id, float seconds)
    {
        foreach (var se in Instance.loopSes.FindAll(x => x.Exists() && x.Id == id))
            se.StartRoutine(FadeOut(se, seconds));
    }

    static IEnumerator FadeOut(SoundObject se, float seconds)
    {
        se.Fade(0, seconds);
        yield return Wait.While(() => se.IsFading);
        Instance.loopSes.Remove(se);
        se.Node.Destroy();
    }

    public static void StopAllSE() => StopLoops(_ => true);

    static void StopLoops(Predicate<SoundObject> which)
    {
        foreach (var se in Instance.loopSes.FindAll(which))
            if (se.Exists())
                se.Node.Destroy();
        Instance.loopSes.RemoveAll(which);
    }

    public static bool IsPlaySe(string id) => Instance.allSes.Exists(x => x.Exists() && x.Id == id);

    /// <summary>Of effects and voices.</summary>
    public static void FadeSE(string id, float duration, float volume)
    {
        foreach (var sound in Instance.Node.GetAll<SoundObject>())
            if (sound.SoundType == SoundType.SE && sound.Id == id)
                sound.Fade(volume, duration);
    }

    /// <summary>The sound of a film, as loud as the music.</summary>
    public static void PlayMovieSound(AudioClip? clip)
    {
        StopMovieSound();
        if (clip == null)
            return;
        var manager = Instance;
        var movie = manager.movieSound = manager.Make("MOVIE");
        movie.Init(SoundType.MOVIE, "movie");
        movie.IsDestroyIfFinished = true;
        movie.Play(clip, false, manager.fBgmVolume, manager.bMuteBGM);
    }

    public static void StopMovieSound() => Remove(ref Instance.movieSound);
}
