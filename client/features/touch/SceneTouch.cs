namespace KITRA.SceneTouch;

using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Response;
using KITRA.SceneTouch.Item;
using KITRA.SceneTouch.Loader;
using KITRA.SceneTouch.ReAction;
using KITRA.SceneTouch.Sequence;
using KITRA.SceneTouch.UI;
using KITRA.Tutorial;
using VemraUtil.Scene;
using Analytics = KITRA.Util.Ad.Event.Manager;

/// <summary>A visit: one character, three actions. It is loaded over home or a duel, and unloads itself at its end.</summary>
public sealed class SceneTouch : SceneBase
{
    /// <summary>The voice path that stands for no voice in the tables.</summary>
    public const string DummyVoiceKey = "dummy";

    const int SuggestionRunning = 1;
    const float MusicFadeSeconds = .5f,
        PauseAfterQuitDialog = .5f;

    public static readonly SceneOption Option = new();
    static SceneId nextScene = SceneId.Invalid;

    readonly SequenceManager seqMng = new();
    readonly Dictionary<Camera, int> layersOfCamerasBelow = [];
    ModalCommon? modal,
        errorModal;

    public static SceneTouch? Instance { get; private set; }
    public static int CharaID { get; private set; }
    public static int CharaNO { get; private set; }
    public static int SuggestionID { get; private set; }
    public static int SuggestionCode { get; private set; }

    /// <summary>The stage curtain behind which a visit after a duel loads.</summary>
    public static Texture? BattleCurtainTexture { get; set; }

    /// <summary>Names the look-up that failed at the start; empty if all was found.</summary>
    public static string DebugStr { get; set; } = "";

    public SequenceType CurrentStep => (SequenceType)seqMng.CurrentSequence;

    /// <summary>Begins the visit that was interrupted, or else the one that waits.</summary>
    public static void PlayTouchScene(SceneId next)
    {
        nextScene = next;
        var save = SuggestionSaveDataManager.Get();
        SuggestionID = save.suggestion_status == SuggestionRunning ? save.id : SuggestionSaveDataManager.StartSuggestionID;
        Analytics.CrashlyticsSetCustomKey("Last SuggestionId", $"{SuggestionID}");
        DebugStr = FindStartData();
        SceneManager.LoadAsync(SceneId.SceneTouch, true, true);
        TouchSoundSystem.StopBGM(MusicFadeSeconds, false);
        Sound.Manager.StopVoice();
    }

    static string FindStartData()
    {
        if (MasterSuggestionDataManager.GetDataFromSuggestionID(SuggestionID) is not { } suggestion)
            return $"there is no suggestion {SuggestionID}";
        SuggestionCode = suggestion.SuggestionCode;
        if (ResponseCache.GetMasterCharacterFromId(suggestion.CharacterID) is not { } character)
            return $"there is no character {suggestion.CharacterID}";
        CharaID = suggestion.CharacterID;
        CharaNO = character.no;
        return "";
    }

    public static bool IsPlayingProlpgueTutorial() => TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.Touch);

    protected override void OnCreate()
    {
        Instance ??= this;
        base.OnCreate();
        // It is static, and a restart may have cut the last visit off.
        APIManager.Reset();
    }

    protected override IEnumerator? OnFirstFrame()
    {
        seqMng.Start(this);
        return null;
    }

    protected override void OnEnable()
    {
        if (!TutorialManager.IsTutorialLess(TutorialType.Prologue, TutorialStep.TeamEdit2))
            BackButtonManager.SetBackAction(backAction);
    }

    protected override void OnDestroy()
    {
        // Steps run on the scene loader; only the last one may outlive the scene.
        if (CurrentStep != SequenceType.END)
            seqMng.Execute((int)SequenceType.INVALID, null);
        if (Instance == this)
            Instance = null;
        modal?.Node.Destroy();
        foreach (var (camera, layers) in layersOfCamerasBelow)
            camera.Layers = layers;
        ReActionDataManager.DestroySingleton();
        ReActionSystem.DestroySingleton();
        GrabItemManager.DestroySingleton();
        TouchManager.DestroySingleton();
        SuggestionDataManager.DestroySingleton();
        AllCSVLoad.DestroySingleton();
        BattleCurtainTexture = null;
        SuggestionSaveDataManager.StartSuggestionID = 0;
        base.OnDestroy();
    }

    /// <summary>The room covers the caller's scene, which would otherwise be drawn for nothing in every frame.</summary>
    public void HideScenesBelow()
    {
        foreach (var camera in Camera.All.Where(camera => camera.Depth < TouchSystem.Camera2D?.Depth).ToArray())
        {
            layersOfCamerasBelow[camera] = camera.Layers;
            camera.Layers = 0;
        }
    }

    // ---- leaving

    /// <summary>Ends the visit early, without any gain.</summary>
    public void EndSceneCommand() => StartRoutine(Retire());

    IEnumerator Retire()
    {
        LoadingManager.SetSimpleLoading(true);
        using (new Hold(Off.Taps))
            yield return APIManager.TouchSuggestionRetire(SuggestionID);
        LoadingManager.SetSimpleLoading(false);
        seqMng.Execute((int)SequenceType.END, null);
    }

    public static void LoadNextScene()
    {
        if (nextScene != SceneId.Invalid && SceneManager.IsLoaded(nextScene))
            SceneManager.UnloadAsync(SceneId.SceneTouch);
        else
            SceneManager.LoadAsync(nextScene == SceneId.Invalid ? SceneId.SceneRoot : nextScene, false, false);
    }

    /// <summary>Tells that the visit's data is broken; the only way on is a restart.</summary>
    public void CreateErrorModal(string reason)
    {
        if (errorModal.Exists())
            return;
        Log.Warn("the visit cannot go on: " + reason);
        errorModal = ModalManager.Open1ButtonM(
            "",
            LocalizeManager.Get("SKINSHIP_ERROR_MODAL_TEXT"),
            LocalizeManager.Get("SKINSHIP_ERROR_MODAL_OK_BUTTON"),
            static () => SceneManager.LoadAsync(SceneId.SceneRoot, false, false)
        );
    }

    void backAction()
    {
        modal = SceneManager.AskToQuit(() => StartRoutine(KeepPlaying()));
        StartRoutine(HoldBackKey(Wait.While(() => modal.Exists() && modal.isPlayAnim)));
    }

    IEnumerator KeepPlaying()
    {
        BackButtonManager.SetBackAction(backAction);
        yield return HoldBackKey(Wait.Seconds(PauseAfterQuitDialog));
    }

    static IEnumerator HoldBackKey(Wait wait)
    {
        using (new Hold(Off.BackKey))
            yield return wait;
    }

    // ---- for the item shop

    public void CallShopApi() => StartRoutine(FetchShopList());

    static IEnumerator FetchShopList()
    {
        yield return KITRA.Shop.ApiManager.ShopGetList(null, false, false);
        TouchUI.SetPickup();
    }

    /// <summary>The triggered sales that the visit offers once the player may act.</summary>
    public sealed class SceneOption
    {
        public GuerillaSale.List[] guerillaSales = [];

        public void SetGuerillaSales(GuerillaSale.List[]? list) => guerillaSales = list ?? [];

        public void ResetGuerillaSales() => guerillaSales = [];
    }
}
