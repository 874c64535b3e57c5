namespace KITRA.SceneHome.App;

using KITRA.App;
using VemraUtil.Scene;

/// <summary>Opens feature apps over home, covers and restores them, and closes them when they ask.</summary>
public sealed partial class AppSceneManager : BehaviourSingleton<AppSceneManager>
{
    public enum LoadOption
    {
        /// <summary>Over the loaded apps.</summary>
        None,

        /// <summary>After closing them.</summary>
        RemoveAppScene,

        /// <summary>Alone, without home.</summary>
        RemoveAllScene,
    }

    const string HomeSceneLabel = "COMMON_HOME";
    const float stopSoundFadeTime = .5f;

    static readonly Dictionary<SceneId, string> AppSceneLabels = new()
    {
        // These two have no name of their own: they open from an event's page and from home.
        [SceneId.SceneBoxGacha] = "HOME_APP_EVENT",
        [SceneId.SceneLogin] = HomeSceneLabel,
        [SceneId.SceneBirthday] = "HOME_APP_USER_BIRTHDAY",
        [SceneId.SceneCardStory] = "HOME_APP_CARDSTORY",
        [SceneId.SceneChat] = "HOME_APP_CHAT",
        [SceneId.SceneContacts] = "CONTACTS_SCENE_NAME",
        [SceneId.SceneGacha] = "HOME_APP_GACHA",
        [SceneId.SceneJOBS] = "HOME_APP_PARTTIME",
        [SceneId.SceneZevevida] = "HOME_APP_ZEVEVIDA",
        [SceneId.SceneMission] = "MISSION_SCENE_NAME",
        [SceneId.SceneOption] = "OPTION_TOP_TITLE",
        [SceneId.ScenePhone] = "HOME_APP_PHONE",
        [SceneId.ScenePost] = "HOME_APP_POST",
        [SceneId.SceneQuest] = "HOME_APP_QUEST",
        [SceneId.SceneShop] = "HOME_APP_SHOP",
        [SceneId.SceneRevaziZivaz] = "HOME_APP_REVAZIZIVAZ",
        [SceneId.SceneZuderIrir] = "HOME_APP_ZUDERIRIR",
        [SceneId.SceneDailyQuest] = "HOME_APP_WEEKQUEST",
    };

    readonly Dictionary<SceneId, RestoreSceneStateBase?> loadSceneStack = [];
    readonly List<SceneId> stackLoadSceneIDs = [];
    readonly List<AppSceneBase> loadedAppScenes = [];
    Routine? loadAppSceneProc,
        exeAppSceneProc;
    Action? _PlayAppScene,
        _EndAppScene;
    bool nowLoadingAppScene,
        isCovered,
        isOpening,
        isClosing;

    /// <summary>An app is being opened or closed behind a cover. What only needs a screen that is seen asks this.</summary>
    public static bool IsCovered => Singletons.Find<AppSceneManager>() is { isCovered: true };

    /// <summary>An app is being opened or closed, or still plays its Intro. Nothing that an Intro waits for may ask this.</summary>
    public static bool IsBusy => Singletons.Find<AppSceneManager>() is { isOpening: true } or { isClosing: true };

    /// <summary>Runs once when the next app's preparation starts.</summary>
    public static Action? OnPlayAppScene
    {
        get => Instance._PlayAppScene;
        set => Instance._PlayAppScene = value;
    }

    /// <summary>Runs once when no app is left.</summary>
    public static Action? OnEndAppScene
    {
        get => Instance._EndAppScene;
        set => Instance._EndAppScene = value;
    }

    public static AppSceneBase? LatestScene() => Instance.loadedAppScenes.LastOrDefault();

    public static AppSceneBase? PrevScene() => Instance.loadedAppScenes is { Count: > 1 } apps ? apps[^2] : null;

    public static SceneId PrevSceneID(SceneId scene_id)
    {
        var at = Instance.stackLoadSceneIDs.IndexOf(scene_id);
        return at > 0 ? Instance.stackLoadSceneIDs[at - 1] : SceneId.SceneHome;
    }

    /// <summary>Name of the app that a return leads to.</summary>
    public static string PrevSceneNameToLocalized(SceneId scene_id) =>
        LocalizeManager.Get(AppSceneLabels.GetValueOrDefault(PrevSceneID(scene_id), HomeSceneLabel));

    public static int NumExecuteAppScenes(bool isIncludeLoadingScene) =>
        Instance.loadedAppScenes.Count + (isIncludeLoadingScene && Instance.nowLoadingAppScene ? 1 : 0);

    public static void ResetStackScenes()
    {
        Instance.loadSceneStack.Clear();
        Instance.stackLoadSceneIDs.Clear();
    }

    // ---- apps announce themselves

    public static void AddLoadAppScene(AppSceneBase appMenu)
    {
        var manager = Instance;
        if (manager.loadedAppScenes.Contains(appMenu))
            return;
        manager.loadedAppScenes.Add(appMenu);
        manager.AddSceneLoadStack(appMenu.SceneID);
        // Loaded without this manager, as after a battle, so it has to be prepared here.
        if (!IsCovered)
            manager.StartRoutine(Rescue.NeedItself(manager.PrepareAppScene(true, null)));
    }

    public static void RemoveLoadAppScene(AppSceneBase appMenu) =>
        Singletons.Find<AppSceneManager>()?.loadedAppScenes.Remove(appMenu);

    void AddSceneLoadStack(SceneId id)
    {
        loadSceneStack.TryAdd(id, null);
        stackLoadSceneIDs.Remove(id);
        stackLoadSceneIDs.Add(id);
    }

    void AddSceneRestoreState(SceneId id, RestoreSceneStateBase state)
    {
        if (stackLoadSceneIDs.Contains(id))
            loadSceneStack[id] = state;
    }

    void RemoveSceneLoadStack(SceneId id)
    {
        loadSceneStack.Remove(id);
        stackLoadSceneIDs.Remove(id);
    }

    /// <summary>An app's cameras draw above those of home that show the same layers.</summary>
    static void AddCameraDepth()
    {
        var cameras = SceneManager.CurrentSceneCameras.Where(c => c.Exists()).ToArray();
        var others = cameras.Where(c => c.Node.Scene != Scenes.Active).ToArray();
        float? previous = null;
        foreach (var camera in cameras.Except(others).OrderBy(c => c.Depth))
        {
            var below = others.Where(c => (c.Layers & camera.Layers) != 0).Select(c => c.Depth).DefaultIfEmpty(-1).Max();
            if (below >= 0)
                camera.Depth = below + 1;
            // The app's cameras keep their order among themselves.
            if (camera.Depth <= previous)
                camera.Depth = previous.Value + 1;
            previous = camera.Depth;
        }
    }
}
