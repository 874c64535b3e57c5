namespace KITRA.Adv;

using System.Numerics;
using Hub = KITRA.Util.Ad.Event.Manager;
using Sounds = Sound.Manager;

public sealed partial class Main
{
    static readonly Vector3 OffScreen = new(10000, 0, 0);

    List<ItemWindow> itemWindows = [];
    Vector3 vMenuPosOld,
        vMessageBoxPosOld;

    /// <summary>Waits so much time in which the play is not paused.</summary>
    public IEnumerator WaitForSeconds(float time)
    {
        void Report(string what, float left) =>
            Hub.CrashlyticsLog(FormattableString.Invariant($"{what} script={script?.Name} time={left} deltaTime={Clock.Delta}"));
        Report("ADV Wait Command", time);
        var hasPaused = false;
        return CountDown(time, left =>
        {
            if (PlaySetting.IsPause && !hasPaused)
                Report("ADV Wait Command IsPause", left);
            hasPaused |= PlaySetting.IsPause;
            return false;
        });
    }

    /// <summary>The same, but a tap and fast auto-play cut it short.</summary>
    public IEnumerator WaitForSecondsForChat(float time) =>
        CountDownUntilTap(time, () => Menu?.CurrentAutoPlayType == AutoPlayType.Fast);

    /// <summary>The same, but a tap and any auto-play cut it short.</summary>
    public IEnumerator WaitForSecondsForChatWriting(float time) =>
        CountDownUntilTap(time, () => Menu is { CurrentAutoPlayType: not AutoPlayType.Off });

    IEnumerator CountDownUntilTap(float time, Func<bool> endsEarly)
    {
        CurrentSnsTalkVC?.IsClick = false;
        return CountDown(time, _ => CurrentSnsTalkVC is { IsClick: true } || endsEarly());
    }

    IEnumerator CountDown(float time, Func<float, bool> endsEarly)
    {
        while (time >= 0 && !IsCommandAbort && !endsEarly(time))
        {
            yield return null;
            if (!PlaySetting.IsPause)
                time -= Clock.Delta;
        }
    }

    /// <summary>Opens a picture in a frame, in place of any with the same picture or position.</summary>
    public IEnumerator ItemOn(string image, WindowStillSize size, WindowStillDepth depth, WindowStillPos pos)
    {
        yield return ItemOff(image, pos);
        var parent = depth switch
        {
            WindowStillDepth.Back => PlaySetting.bgManager?.Node,
            WindowStillDepth.Front => Menu?.Node,
            _ => null,
        };
        var template = size switch
        {
            WindowStillSize.Small => PlaySetting.widItemPrefab,
            WindowStillSize.Big => PlaySetting.widBgPrefab,
            _ => null,
        };
        if (parent == null || BehaviourBase.Instantiate(template, parent)?.Get<ItemWindow>() is not { } window)
            yield break;
        window.Node.SetLayer(parent.Layer);
        if (depth == WindowStillDepth.Front)
            window.Node.SetFirst();
        itemWindows.Add(window);
        yield return window.On(image, pos);
    }

    /// <summary>Closes the windows with this picture or at this position; an empty picture closes all.</summary>
    public IEnumerator ItemOff(string image, WindowStillPos pos)
    {
        var closing = itemWindows
            .Where(window => image == "" || window.ImageName == image || window.Pos == pos)
            .Select(window => (Window: window, Closed: window.Off()))
            .ToList();
        foreach (var (window, closed) in closing)
        {
            yield return closed;
            window.Node.Destroy();
            itemWindows.Remove(window);
        }
    }

    /// <summary>Pictures that are talked about stay in sight above answers of this height.</summary>
    public void LiftItems(float height) => itemWindows.ForEach(window => window.StandAbove(height));

    public void PlayVoice(string voiceId, AudioClip? clip)
    {
        if (clip != null)
            Sounds.PlayVoice(voiceId, clip, false);
    }

    /// <summary>Shows a movie in the play's viewer until it has closed.</summary>
    public IEnumerator PlayMovie(string path, string filePath, bool canSkip)
    {
        if (PlaySetting.movie is not { } movie)
            yield break;
        movie.IsAutoDestroy = false;
        movie.Node.Active = true;
        try
        {
            yield return movie.PlayWhole(path, filePath, canSkip: canSkip);
        }
        finally
        {
            BehaviourBase.SetActive(movie, false);
        }
    }

    public GrayscaleEffect? GetGrayscale(bool bBg) => CameraOf(bBg)?.Get<GrayscaleEffect>();

    public SepiaEffect? GetSepiaTone(bool bBg) => CameraOf(bBg)?.Get<SepiaEffect>();

    public NoiseEffect? GetNoise(bool bBg) => CameraOf(bBg)?.Get<NoiseEffect>();

    public BlurEffect? GetBlur() => PlaySetting.cameraBg?.Get<BlurEffect>();

    public MotionBlurEffect? GetMotionBlur() => PlaySetting.cameraBg?.Get<MotionBlurEffect>();

    Camera? CameraOf(bool bBg) => bBg ? PlaySetting.cameraBg : PlaySetting.cameraChara;

    /// <summary>Moves menu and message box off the screen; hiding them would end their routines.</summary>
    public void WillDisableUI()
    {
        vMenuPosOld = Menu?.Node.LocalPosition ?? default;
        vMessageBoxPosOld = PlaySetting.messageBox?.Node.LocalPosition ?? default;
        Menu?.Node.LocalPosition = OffScreen;
        PlaySetting.messageBox?.Node.LocalPosition = OffScreen;
    }

    public void DidDisableUI()
    {
        Menu?.Node.LocalPosition = vMenuPosOld;
        PlaySetting.messageBox?.Node.LocalPosition = vMessageBoxPosOld;
    }

    /// <summary>A handler that runs without a row; the caller fills its fields.</summary>
    public T Create<T>()
        where T : Commands.Base, new()
    {
        var handler = new T();
        handler.Init(this);
        return handler;
    }

    /// <summary>Waits for a sound and plays it, unless it failed to load or the play is aborting by then.</summary>
    internal IEnumerator WithClip(AssetBundles.Operation? load, Action<AudioClip> play)
    {
        if (load == null)
            yield break;
        yield return load;
        if (!IsCommandAbort && load.GetAsset<AudioClip>() is { } clip)
            play(clip);
    }
}
