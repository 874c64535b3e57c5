namespace Sound;

using System.Collections;
using Engine;
using KITRA.AssetBundle;

/// <summary>How a new music takes over from the old one.</summary>
public enum BgmFadeType
{
    CrossFade,
    FadeInOut,
    CutInOut,
}

public sealed partial class Manager
{
    Routine? coPlayBgm,
        coStopBgm,
        coPauseBgm;
    SoundObject? currentBgm;

    SoundObject? Bgm => currentBgm.Exists() ? currentBgm : null;

    public static string CurrentBgmId => Instance.Bgm?.Id ?? "";
    public static SoundPlayer? CurrentBgmSource => Instance.Bgm?.Player;

    /// <summary>A music is being loaded or faded in.</summary>
    public static bool IsBgmLoading => Instance.coPlayBgm is { IsRunning: true };

    public static void PlayBGM(string id, BgmFadeType fadeType, float fadeTime, bool bLoop, string assetTag) =>
        Instance.StartMusic(Instance.LoadMusic(id, fadeType, fadeTime, bLoop, assetTag));

    public static void PlayBGM(string id, AudioClip? clip, BgmFadeType fadeType, float fadeTime, bool bLoop) =>
        Instance.StartMusic(Instance.PlayMusic(id, clip, fadeType, fadeTime, bLoop));

    /// <summary>Fades it out and stops it, and drops one that is about to start; kept, it can be asked for its id.</summary>
    public static void StopBGM(float fadeTime, bool bDestroy)
    {
        var manager = Instance;
        manager.coPlayBgm?.Stop();
        manager.coStopBgm?.Stop();
        manager.coStopBgm = manager.StartRoutine(manager.StopMusic(fadeTime, bDestroy));
    }

    public static void PauseBGM(float fadeTime)
    {
        var manager = Instance;
        manager.coPauseBgm?.Stop();
        manager.coPauseBgm = manager.StartRoutine(manager.PauseMusic(fadeTime));
    }

    public static void UnPauseBGM(float fadeTime)
    {
        Instance.coPauseBgm?.Stop();
        // What has been told to end does not come back.
        if (Instance.coStopBgm is { IsRunning: true } || Instance.Bgm is not { } bgm)
            return;
        bgm.UnPause();
        bgm.Fade(Instance.fBgmVolume, fadeTime);
    }

    void StartMusic(IEnumerator routine)
    {
        coPlayBgm?.Stop();
        coPlayBgm = StartRoutine(routine);
    }

    IEnumerator LoadMusic(string id, BgmFadeType fadeType, float fadeTime, bool bLoop, string assetTag)
    {
        if (GoesOn(id, fadeTime))
            yield break;
        var load = Load(Utility.GetBgmAssetBundleName(id), id, assetTag);
        yield return load;
        yield return PlayMusic(id, load.GetAsset<AudioClip>(), fadeType, fadeTime, bLoop);
    }

    /// <summary>Cancel pending fade-outs: they were meant for the old music.</summary>
    void KeepPlaying()
    {
        coStopBgm?.Stop();
        coPauseBgm?.Stop();
    }

    /// <summary>The music asked for plays already. If it was on its way out, it comes back.</summary>
    bool GoesOn(string id, float fadeTime)
    {
        if (Bgm is not { IsPlaying: true } bgm || bgm.Id != id)
            return false;
        KeepPlaying();
        if (bgm.TargetVolume != fBgmVolume)
            bgm.Fade(fBgmVolume, fadeTime);
        return true;
    }

    IEnumerator PlayMusic(string id, AudioClip? clip, BgmFadeType fadeType, float fadeTime, bool bLoop)
    {
        if (GoesOn(id, fadeTime))
            yield break;
        KeepPlaying();
        var previous = Bgm;
        if (previous != null && fadeType == BgmFadeType.CrossFade)
        {
            // It fades out and stops by itself, even if this routine is stopped.
            previous.Fade(0, fadeTime).OnFinished(previous.Node.Destroy);
            currentBgm = null;
        }
        else if (previous != null)
        {
            if (fadeType == BgmFadeType.FadeInOut)
            {
                fadeTime /= 2;
                previous.Fade(0, fadeTime);
                yield return Wait.While(() => previous.IsFading);
            }
            if (previous.Exists())
                previous.Stop();
        }
        var bgm = Bgm ?? Make("BGM");
        currentBgm = bgm;
        if (clip == null)
            yield break;
        bgm.Init(SoundType.BGM, id);
        bgm.Play(clip, bLoop, 0, bMuteBGM);
        bgm.Fade(fBgmVolume, fadeType == BgmFadeType.CutInOut ? 0 : fadeTime);
        if (fadeType == BgmFadeType.CrossFade)
            yield return Wait.While(() => bgm.IsFading);
    }

    IEnumerator StopMusic(float fadeTime, bool bDestroy)
    {
        if (Bgm is not { } bgm)
            yield break;
        bgm.Fade(0, fadeTime);
        yield return Wait.While(() => bgm.IsFading);
        if (!bgm.Exists())
            yield break;
        bgm.Stop();
        if (bDestroy)
            bgm.Node.Destroy();
    }

    IEnumerator PauseMusic(float fadeTime)
    {
        if (Bgm is not { } bgm)
            yield break;
        bgm.Fade(0, fadeTime);
        yield return Wait.While(() => bgm.IsFading);
        if (bgm.Exists())
            bgm.Pause();
    }
}
