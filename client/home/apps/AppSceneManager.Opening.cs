namespace KITRA.SceneHome.App;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.EventList;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SplashScreen;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;

public sealed partial class AppSceneManager
{
    /// <summary>At most; whoever has waited longer has changed their mind.</summary>
    const float ComingInSeconds = 1.5f;

    /// <summary>Steps that apps add to the loading counter.</summary>
    static readonly Dictionary<SceneId, int> prepareProgressCount = new()
    {
        [SceneId.SceneCardStory] = 2,
        [SceneId.ScenePhone] = 2,
        [SceneId.SceneChat] = 2,
        [SceneId.SceneZevevida] = 2,
        [SceneId.SceneJOBS] = 1,
        [SceneId.SceneMission] = 2,
        [SceneId.SceneContacts] = 2,
        [SceneId.SceneGacha] = 2,
        [SceneId.SceneDailyQuest] = 2,
    };

    /// <summary>Opens an app behind its splash picture, at its start or where the opening says; ignored while another opens.</summary>
    public static void LoadAppScene(
        SceneId loadScene,
        SplashScreenManager.TextureType texType,
        Action? app_loaded_action = null,
        LoadOption option = LoadOption.None,
        Action? openSplashAction = null,
        AppOpening? opening = null
    ) => Open(loadScene, texType, true, app_loaded_action, option, openSplashAction, opening);

    /// <summary>Opens an app behind the picture of the present screen.</summary>
    public static void LoadAppScene(
        SceneId loadScene,
        Action? appLoadedAction,
        LoadOption option = LoadOption.None,
        AppOpening? opening = null
    ) => Open(loadScene, SplashScreenManager.TextureType.NONE, false, appLoadedAction, option, null, opening);

    static void Open(
        SceneId id,
        SplashScreenManager.TextureType picture,
        bool withSplash,
        Action? loaded,
        LoadOption option,
        Action? covered,
        AppOpening? opening
    )
    {
        var manager = Instance;
        if (manager.loadAppSceneProc is { IsRunning: true })
            return;
        if (!Templates.HasScene((int)id))
        {
            Log.Warn($"the app {id} has no scene");
            return;
        }
        manager.loadAppSceneProc = manager.StartRoutine(
            Rescue.NeedItself(manager.LoadAppSceneProc(id, picture, withSplash, loaded, option, covered, opening))
        );
    }

    IEnumerator LoadAppSceneProc(
        SceneId id,
        SplashScreenManager.TextureType picture,
        bool withSplash,
        Action? loaded,
        LoadOption option,
        Action? covered,
        AppOpening? opening
    )
    {
        isOpening = true;
        isCovered = true;
        BackButtonManager.ForgetEarlyPress();
        if (!withSplash || !SaveData.Instance.exeAppDataMng.UpdateExecuteAppTime((int)id, true))
            picture = SplashScreenManager.TextureType.NONE;
        LoadingManager.SetProgressCurrent(0);
        LoadingManager.SetProgressMax(prepareProgressCount.GetValueOrDefault(id) + 1);
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_HOMETOAPP"));

        var isFadedIn = false;
        // The login bonus is part of the arrival at home.
        SplashScreenManager.FadeInScreen(picture, () => isFadedIn = true, isDimmed: id != SceneId.SceneLogin);
        yield return Wait.Until(() => isFadedIn);
        covered?.Invoke();

        if (Launcher.IsOpenLauncher)
            yield return Launcher.Close(false);
        LatestScene()?.HadLauncher = Launcher.Enable;
        using var load = new Hold(Off.Overlays);
        PhoneUIManager.Instance?.IsActiveUI = false;
        EventListUI.Instance?.CloseViewImmediate();
        if (!SplashScreenManager.IsSpeaking)
            Sound.Manager.StopVoice();
        if (NoticeWidManager.IsOpen)
            yield return NoticeWidManager.Close(false);
        NoticeWidManager.Enable = false;

        if (loadedAppScenes.Exists(app => app.SceneID == id))
        {
            if (loadedAppScenes.Count == 1)
                option = LoadOption.RemoveAppScene;
            else
            {
                StopWatcher();
                yield return Rescue.NeedItself(UnloadLoadedApps(id));
            }
        }
        var before = loadedAppScenes.Count;
        var additive = true;
        if (option != LoadOption.None)
        {
            yield return Rescue.NeedItself(RemoveLoadedAppScenes(true));
            before = 0;
            additive = option == LoadOption.RemoveAppScene && SceneManager.IsLoaded(SceneId.SceneHome);
        }
        SceneManager.LoadAsync(id, additive, true);
        nowLoadingAppScene = true;
        yield return Wait.While(() => SceneManager.IsLoading);

        load.Dispose();
        PhoneUIManager.Instance?.IsActiveUI = true;
        nowLoadingAppScene = false;
        var app = loadedAppScenes.Count > before ? LatestScene() : null;
        if (app != null)
        {
            app.Opening = opening ?? new();
            if (app.SceneID != SceneId.SceneQuest)
            {
                LoadingManager.AddProgressCount();
                LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_APPPREPARE"));
            }
            yield return Rescue.NeedItself(PrepareAppScene(false, loaded));
            if (app.Exists())
                PlayBgm(app.BgmPath);
        }
        // Also when no app came: nobody else would take the cover away again.
        var isOpen = false;
        SplashScreenManager.FadeOutScreen(() => isOpen = true);
        yield return Wait.Until(() => isOpen);
        // The player may be leaving it already, behind another cover.
        isCovered &= isClosing;
        if (app.Exists())
        {
            app.StartRoutine(HeedEarlyPress(app));
            yield return PlayIntro(app);
        }
        isOpening = false;
        loadAppSceneProc = null;
    }

    /// <summary>Who is in a hurry has pressed the back key already. Some apps are still coming in when they are first seen.</summary>
    static IEnumerator HeedEarlyPress(AppSceneBase app)
    {
        var end = Clock.Time + ComingInSeconds;
        yield return Wait.Until(() => BackButtonManager.HasEarlyPress && !BackButtonManager.IsEarly || Clock.Time >= end);
        // Below an app that is closing already it would reach the next one.
        if (LatestScene() == app && app is { IsReturnPrevApp: false, IsReturnHome: false })
            BackButtonManager.RepeatEarlyPress();
    }

    IEnumerator PrepareAppScene(bool withIntro, Action? loaded)
    {
        if (LatestScene() is not { } app)
            yield break;
        yield return Run(app, () => GetReady(app, loaded));
        // It may have left for another scene instead of getting ready.
        if (!app.Exists())
            yield break;
        yield return Launcher.Initialize();
        // Also if it is hidden now: a network dialog that hides it would show it again on closing.
        LoadingManager.SetSimpleLoading(false);
        StopWatcher();
        exeAppSceneProc = StartRoutine(Rescue.NeedItself(ExecuteAppSceneProc()));
        if (!withIntro)
            yield break;
        // Home's signal and battery stand over its apps; this one has come without home.
        if (PhoneUIManager.Instance == null)
            Templates.Load<PhoneUIManager>("Home/PhoneFrame", app.Node)?.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;
        PlayBgm(app.BgmPath);
        yield return PlayIntro(app);
    }

    IEnumerator GetReady(AppSceneBase app, Action? loaded)
    {
        var below = PrevScene();
        yield return Wait.While(() => SceneManager.IsLoading);
        SceneManager.SetCurrentScene(app.SceneID);
        var play = _PlayAppScene;
        _PlayAppScene = null;
        play?.Invoke();
        yield return app.FirstPrepare();
        if (below.Exists())
            yield return below.InterrputBeforePrepare();
        yield return app.Prepare();
        if (!app.Exists())
            yield break;
        if (below.Exists())
        {
            yield return below.Interrput();
            AddSceneRestoreState(below.SceneID, below.RestoreState);
        }
        AddCameraDepth();
        SceneManager.SetCamera();
        if (IsStopBgm(app.BgmPath) && !SplashScreenManager.IsSpeaking)
            Sound.Manager.StopVoice();
        loaded?.Invoke();
        yield return app.AfterPrepare();
    }

    /// <summary>
    /// Runs a part of an app's life, unless the app is closing. Half an app is of no use: if anything in that part breaks
    /// down, the player is told and the app closes.
    /// </summary>
    static IEnumerator Run(AppSceneBase app, Func<IEnumerator> part)
    {
        if (app.IsReturnPrevApp)
            yield break;
        var steps = Begin(part);
        yield return steps;
        yield return CloseIfBroken(app, steps);
    }

    /// <summary>As the app's own routine it ends with the app, whatever it still waits for.</summary>
    static IEnumerator PlayIntro(AppSceneBase app)
    {
        if (app.IsReturnPrevApp)
            yield break;
        var steps = Begin(app.Intro);
        var intro = app.StartRoutine(steps);
        yield return Wait.While(() => intro.IsRunning);
        yield return CloseIfBroken(app, steps);
    }

    static IEnumerator CloseIfBroken(AppSceneBase app, IEnumerator steps)
    {
        if (steps.Trouble() == null || !app.Exists())
            yield break;
        yield return Rescue.TellOfClosing();
        if (app.Exists())
            app.GiveUp();
    }

    /// <summary>Keeps to itself what goes wrong before the first wait, too.</summary>
    static IEnumerator Begin(Func<IEnumerator> part)
    {
        yield return part();
    }

    // ---- music

    /// <summary>The old music fades out while the screen opens: nobody waits for it.</summary>
    static void PlayBgm(string path)
    {
        if (path == "")
            return;
        var fade = Sound.Manager.CurrentBgmSource is { IsPlaying: true }
            ? Sound.BgmFadeType.FadeInOut
            : Sound.BgmFadeType.CutInOut;
        Sound.Manager.PlayBGM(path, fade, 2 * stopSoundFadeTime, true, "");
    }

    /// <summary>Whether the next screen has other music than what is playing.</summary>
    public static bool IsStopBgm(string next_bgm_path) =>
        Sound.Manager.CurrentBgmId is { Length: > 0 } playing
        && next_bgm_path != ""
        && !Sound.Manager.IsSamePiece(playing, next_bgm_path);

    public static void StopBgmAndVoice(bool is_stop_bgm, bool is_stop_voice)
    {
        if (is_stop_voice)
            Sound.Manager.StopVoice();
        if (is_stop_bgm)
            Sound.Manager.StopBGM(stopSoundFadeTime, false);
    }
}
