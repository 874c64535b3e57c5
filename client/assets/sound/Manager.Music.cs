namespace Sound;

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
    const double RememberedSeconds = 600;

    /// <summary>Seconds in which music that goes on in its middle comes in.</summary>
    const float SoftEntry = .8f;

    Routine? coPlayBgm,
        coStopBgm,
        coPauseBgm;
    SoundObject? currentBgm;

    /// <summary>Nothing may sound until it is taken back or another music is asked for, also what is still being loaded.</summary>
    bool isPaused;

    /// <summary>What is to play from now on, also while it is still being loaded.</summary>
    MusicPiece? askedPiece;

    /// <summary>Where each looping piece was left, and when.</summary>
    readonly Dictionary<string, (double Seconds, double LeftAt)> places = [];

    SoundObject? Bgm => currentBgm.Exists() ? currentBgm : null;

    public static string CurrentBgmId => Instance.Bgm?.Id ?? "";
    public static SoundPlayer? CurrentBgmSource => Instance.Bgm?.Player;

    /// <summary>A music is being loaded or faded in.</summary>
    public static bool IsBgmLoading => Instance.coPlayBgm is { IsRunning: true };

    public static void PlayBGM(string id, BgmFadeType fadeType, float fadeTime, bool bLoop, string assetTag) =>
        Instance.StartMusic(id, Instance.LoadMusic(id, fadeType, fadeTime, bLoop, assetTag));

    public static void PlayBGM(string id, AudioClip? clip, BgmFadeType fadeType, float fadeTime, bool bLoop) =>
        Instance.StartMusic(id, Instance.PlayMusic(id, clip, fadeType, fadeTime, bLoop));

    /// <summary>Two screens may ask for one piece by different ids.</summary>
    public static bool IsSamePiece(string id, string other) => id == other || MusicPiece.Of(id).Name == MusicPiece.Of(other).Name;

    /// <summary>Fades it out and stops it, and drops one that is about to start; kept, it can be asked for its id.</summary>
    public static void StopBGM(float fadeTime, bool bDestroy)
    {
        var manager = Instance;
        manager.askedPiece = null;
        manager.coPlayBgm?.Stop();
        manager.coStopBgm?.Stop();
        manager.coStopBgm = manager.StartRoutine(manager.StopMusic(fadeTime, bDestroy));
    }

    public static void PauseBGM(float fadeTime)
    {
        var manager = Instance;
        manager.isPaused = true;
        manager.coPauseBgm?.Stop();
        manager.coPauseBgm = manager.StartRoutine(manager.PauseMusic(fadeTime));
    }

    public static void UnPauseBGM(float fadeTime)
    {
        Instance.isPaused = false;
        Instance.coPauseBgm?.Stop();
        // What has been told to end does not come back.
        if (Instance.coStopBgm is { IsRunning: true } || Instance.Bgm is not { } bgm)
            return;
        bgm.UnPause();
        bgm.Fade(Instance.fBgmVolume, fadeTime);
    }

    void StartMusic(string id, IEnumerator routine)
    {
        isPaused = false;
        askedPiece = MusicPiece.Of(id);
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
        if (Bgm is not { IsPlaying: true } bgm || !IsSamePiece(bgm.Id, id))
            return false;
        bgm.Init(SoundType.BGM, id);
        if (isPaused)
            return true;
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
        var place = bLoop && clip != null ? PlaceOf(id, clip) : 0;
        if (place > 0)
            yield return Wait.Until(() => clip!.IsReadyAt(place));
        NotePlace();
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
        bgm.Play(clip, bLoop, 0, bMuteBGM, place);
        if (isPaused)
        {
            bgm.Pause();
            yield break;
        }
        var fadeInTime = fadeType == BgmFadeType.CutInOut ? 0 : fadeTime;
        bgm.Fade(fBgmVolume, place > 0 ? Math.Max(fadeInTime, SoftEntry) : fadeInTime);
        if (fadeType == BgmFadeType.CrossFade)
            yield return Wait.While(() => bgm.IsFading);
    }

    void NotePlace()
    {
        if (Bgm is { IsPlaying: true, Player: { Loop: true } player } bgm)
            places[MusicPiece.Of(bgm.Id).Name] = (player.Time, Clock.RealTime);
    }

    /// <summary>A piece that was left a moment ago goes on from there. One with an introduction always begins with it.</summary>
    double PlaceOf(string id, AudioClip clip) =>
        clip.LoopStart == 0
        && places.TryGetValue(MusicPiece.Of(id).Name, out var place)
        && Clock.RealTime - place.LeftAt < RememberedSeconds
            ? place.Seconds
            : 0;

    IEnumerator StopMusic(float fadeTime, bool bDestroy)
    {
        if (Bgm is not { } bgm)
            yield break;
        NotePlace();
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
        NotePlace();
        bgm.Fade(0, fadeTime);
        yield return Wait.While(() => bgm.IsFading);
        if (bgm.Exists())
            bgm.Pause();
    }
}
