namespace KITRA.SceneHome.App;

using KITRA.App;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneQuest.UI.Event;
using VemraUtil;
using VemraUtil.Scene;
using Home = KITRA.SceneHome.SceneHome;
using Launcher = KITRA.Launcher.Launcher;

public sealed partial class AppSceneManager
{
    void StopWatcher()
    {
        exeAppSceneProc?.Stop();
        exeAppSceneProc = null;
        isClosing = false;
    }

    /// <summary>Waits until the top app asks to be closed, closes it and uncovers what lies below.</summary>
    IEnumerator ExecuteAppSceneProc()
    {
        var app = LatestScene();
        while (app != null)
        {
            yield return Wait.Until(() => app.IsReturnPrevApp || app.IsReturnHome || loadedAppScenes.Count == 0);
            if (loadedAppScenes.Count == 0 && !app.IsReturnPrevApp && !app.IsReturnHome)
            {
                exeAppSceneProc = null;
                _EndAppScene = null;
                yield break;
            }
            isClosing = true;
            isCovered = true;
            var before = loadedAppScenes.Count;
            LoadingManager.SetSimpleLoading(false);
            yield return LoadingManager.SetScreenCaptureLoading(false);

            // If both were requested, the player goes home. Later requests are ignored.
            var toHome = app.IsReturnHome;
            if (!toHome)
                yield return Rescue.NeedItself(UnLoadAppSceneProc(app, app.SceneID));
            else
            {
                HomeSystem.ResetViewEvent();
                yield return Rescue.NeedItself(RemoveLoadedAppScenes(false));
                ResetStackScenes();
                EventTopModalSetting.DestroyModals();
                BackButtonManager.AllDeleteBackAction();
            }
            if (app.IsDestroyOnly)
            {
                if (SceneManager.IsLoaded(app.SceneID))
                    SceneManager.UnloadAsync(app.SceneID);
                yield return null;
                yield return Wait.While(() => SceneManager.IsLoading);
                LoadingManager.SetSimpleLoading(false);
                isClosing = false;
                isCovered = false;
                app = LatestScene();
                // An app below stays covered, but must still be watched, or it could never be closed.
                if (app != null)
                    RunEndAction();
                continue;
            }

            var restored = false;
            if (toHome || loadedAppScenes.Count == before)
            {
                if (stackLoadSceneIDs.Count > 0)
                {
                    yield return Rescue.NeedItself(AppRestoreProc());
                    restored = true;
                }
                else if (!SceneManager.IsLoaded(SceneId.SceneHome))
                {
                    Home.PlayHomeScene(false, false, true, 0);
                    yield return Wait.While(() => SceneManager.IsLoading);
                }
                else if (SceneManager.IsLoaded(app.SceneID))
                {
                    SceneManager.UnloadAsync(app.SceneID);
                    yield return Wait.While(() => SceneManager.IsLoading);
                }
            }
            yield return Launcher.Initialize();
            // The closed app may have been left before it was ready for taps.
            EventSystemInstance.Enabled = true;
            app = LatestScene();
            if (app != null)
                yield return Rescue.NeedItself(Uncover(app, restored));
            else
            {
                // Home takes the picture of the screen away and allows toasts again once its numbers are up to date.
                SceneManager.SetCurrentScene(SceneId.SceneHome);
                SceneManager.SetCamera();
            }
            isClosing = false;
            isCovered = false;
        }
        exeAppSceneProc = null;
        RunEndAction();
    }

    IEnumerator Uncover(AppSceneBase app, bool restored)
    {
        SceneManager.SetCurrentScene(app.SceneID);
        // The app above may have hidden the button on leaving.
        Launcher.Enable |= app.HadLauncher;
        if (!restored)
            yield return Run(app, app.Resume);
        Sound.Manager.StopVoice();
        SceneManager.SetCamera();
        PlayBgm(app.BgmPath);
        if (restored)
            yield return Run(app, app.AfterPrepare);
        LoadingManager.SetSimpleLoading(false);
        isCovered = false;
        yield return PlayIntro(app);
    }

    void RunEndAction()
    {
        var end = _EndAppScene;
        _EndAppScene = null;
        end?.Invoke();
    }

    IEnumerator UnLoadAppSceneProc(AppSceneBase scene, SceneId scene_id)
    {
        using var leaving = new Hold(Off.BackKey);
        yield return Begin(scene.Release);
        RemoveSceneLoadStack(scene_id);
        if (loadedAppScenes.Count > 1)
        {
            SceneManager.UnloadAsync(scene_id);
            yield return Wait.While(() => SceneManager.IsLoaded(scene_id) || SceneManager.IsLoading);
        }
    }

    IEnumerator RemoveLoadedAppScenes(bool stopsWatcher)
    {
        var isHomeLoaded = SceneManager.IsLoaded(SceneId.SceneHome);
        if (stopsWatcher && loadedAppScenes.Count > 0)
        {
            StopWatcher();
            _EndAppScene = null;
        }
        foreach (var app in Enumerable.Reverse(loadedAppScenes).ToArray())
        {
            if (!app.Exists())
                continue;
            yield return Begin(app.Release);
            RemoveSceneLoadStack(app.SceneID);
            if (!isHomeLoaded)
                continue;
            SceneManager.UnloadAsync(app.SceneID);
            yield return Wait.While(() => SceneManager.IsLoading);
        }
        ModalManager.RemoveAllModalObjects();
    }

    /// <summary>Closes an app and every one opened before it; later ones stay.</summary>
    IEnumerator UnloadLoadedApps(SceneId id)
    {
        var last = loadedAppScenes.FindLastIndex(app => app.SceneID == id);
        var above = loadedAppScenes.ElementAtOrDefault(last + 1);
        var closed = PrevNameOf(above);
        foreach (var app in Enumerable.Reverse(loadedAppScenes.Take(last + 1)).ToArray())
            yield return Rescue.NeedItself(UnLoadAppSceneProc(app, app.SceneID));
        if (above.Exists())
            foreach (var title in above.Node.Scene!.Roots.SelectMany(root => root.GetAll<TitleBase>()))
                title.RenameBackApp(closed, PrevNameOf(above));

        static string PrevNameOf(AppSceneBase? app) => app == null ? "" : PrevSceneNameToLocalized(app.SceneID);
    }

    IEnumerator AppRestoreProc()
    {
        if (stackLoadSceneIDs.Count == 0)
            yield break;
        var id = stackLoadSceneIDs[^1];
        SceneManager.LoadAsync(id, false, false);
        yield return Wait.While(() => SceneManager.IsLoading);
        if (LatestScene() is { } app)
            yield return Run(app, () => app.Restore(loadSceneStack.GetValueOrDefault(id)));
    }
}
