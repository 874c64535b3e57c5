namespace VemraUtil.Scene;

using KITRA;

/// <summary>Changes top-level scenes, one load at a time. Long routines run on it because it outlives them all.</summary>
public sealed partial class SceneManager : BehaviourSingleton<SceneManager>
{
    bool _isLoading;

    public static bool IsLoading => Instance._isLoading;

    /// <summary>The scene being loaded or last made current.</summary>
    public static SceneId CurrentSceneId { get; set; }

    /// <summary>Scene components made since the last load began that are still there.</summary>
    public static List<SceneBase> CurrentScenes { get; } = [];

    /// <summary>After every completed scene load.</summary>
    public static event Action? DidChangeScene;

    public static void Create() => _ = Instance;

    public static bool IsLoaded(SceneId id) => Scenes.IsLoaded((int)id);

    /// <summary>Over the loaded scenes or in their place; active once loaded if asked.</summary>
    public static void Load(SceneId id, bool bAdditive, bool bActive) =>
        StartCoroutineByInstance(Instance._Load(id, false, bAdditive, bActive));

    public static void LoadAsync(SceneId id, bool bAdditive, bool bActive) =>
        StartCoroutineByInstance(Instance._Load(id, true, bAdditive, bActive));

    public static void UnloadAsync(SceneId id) => StartCoroutineByInstance(Instance._Unload(id));

    protected override void OnCreate()
    {
        TakeCameras();
        Scenes.Loaded += SceneLoadedEvent;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Scenes.Loaded -= SceneLoadedEvent;
    }

    IEnumerator _Load(SceneId id, bool bAsync, bool bAdditive, bool bActive)
    {
        while (_isLoading)
            yield return null;
        // Whatever goes wrong, the loader must not stay busy: the way out of it is a scene, too.
        _isLoading = true;
        var began = Clock.Frame;
        try
        {
            Platform.Reports.SetKey("IsSceneLoading", "true");
            Platform.Reports.SetKey("Scene", id.ToString());
            foreach (var scene in CurrentScenes.ToArray())
                if (scene.Exists())
                    yield return scene.WillUnload();
            CurrentScenes.Clear();
            CurrentSceneId = id;
            var load = Scenes.Load((int)id, bAdditive, bAsync);
            yield return load;
            if (bActive && load.Scene is { } made)
                Scenes.Active = made;
            yield return null;
            Assets.ReleaseUnused();
        }
        finally
        {
            EventSystemInstance.Enabled = true;
            Hold.ReleaseInput(heldBefore: began);
            Platform.Reports.SetKey("IsSceneLoading", "false");
            _isLoading = false;
        }
    }

    IEnumerator _Unload(SceneId id)
    {
        while (_isLoading)
            yield return null;
        _isLoading = true;
        try
        {
            yield return Scenes.Unload((int)id);
            Assets.ReleaseUnused();
            CurrentSceneId = (SceneId)Scenes.Active.Id;
        }
        finally
        {
            _isLoading = false;
        }
    }

    void SceneLoadedEvent(Engine.Scene scene)
    {
        SetCamera();
        GiveCameras(scene);
        DidChangeScene?.Invoke();
    }

    public static void SetCurrentScene(SceneId sceneId)
    {
        if (Scenes.Get((int)sceneId) is { } scene)
        {
            Platform.Reports.SetKey("Scene", sceneId.ToString());
            Scenes.Active = scene;
        }
        CurrentSceneId = sceneId;
    }
}
