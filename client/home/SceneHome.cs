namespace KITRA.SceneHome;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Launcher;
using KITRA.Modal;
using KITRA.Notice;
using KITRA.SceneHome.App;
using KITRA.SceneHome.Sequence;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.SceneQuest.UI.Event;
using VemraUtil;
using VemraUtil.Scene;

/// <summary>The hub of the game: the room, its person and the phone over which every app opens.</summary>
public sealed partial class SceneHome : SceneBase
{
    /// <summary>The scene, the home data, the badges and the login bonus.</summary>
    const int LoadingSteps = 4;

    static SceneHome? instance;

    /// <summary>For the scene that is made next.</summary>
    static Arrival nextArrival = new();

    public required Camera camera2d,
        cameraModal;

    readonly SequenceManager seqMng = new();
    Hold? blur;

    public static Camera? Camera2d => instance?.camera2d;
    public static Camera? CameraModal => instance?.cameraModal;
    public Arrival Arrival { get; private set; } = new();

    /// <summary>An app, a visit or another scene has taken over.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>The player has come from the title and has not been away since.</summary>
    public static bool IsFirstArrival => instance?.Arrival.IsFromTitle ?? false;

    public static int Visited => instance?.Arrival.Visited ?? 0;

    /// <summary>Home is on top, has finished what it shows on arrival, and reacts to taps.</summary>
    public static bool TakesTaps =>
        instance.Exists()
        && instance.seqMng.CurrentSeqObj is MainSequence { IsFinished: true } or TutorialSequence { IsFinished: true }
        && InputSystem.Enabled
        && !SceneManager.IsLoading
        && !AppSceneManager.IsBusy
        && !LoadingManager.IsViewSimple
        && !IsCovered;

    static bool IsCovered =>
        AppSceneManager.NumExecuteAppScenes(true) > 0
        || ModalManager.ObjectList.Exists(static dialog => dialog.Exists() && dialog.Active)
        || global::Common.Modal.ModalBlur.IsAnyOpen
        || NoticeWidManager.IsOpen
        || HomeSystem.ViewEventList
        || HomeSystem.IsPlayPhoneNow
        || EventTopModalSetting.IsOpenEventTopModal;

    /// <summary>Loads home behind the loading overlay, which home takes away when it is ready.</summary>
    public static void PlayHomeScene(bool bLockAnim, bool bAddive, bool bActive, int open_event_id, int anniversaryId = 0)
    {
        ShowLoading();
        nextArrival = new(bLockAnim, SceneManager.CurrentSceneId == SceneId.SceneTitle, open_event_id, anniversaryId);
        SceneManager.LoadAsync(SceneId.SceneHome, bAddive, bActive);
    }

    static void ShowLoading()
    {
        LoadingManager.SetSimpleLoading(true, false, true, true);
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_LOADHOMESCENE"));
        LoadingManager.SetProgressMax(LoadingSteps);
        LoadingManager.SetProgressCurrent(0);
    }

    public void Leave()
    {
        IsLeft = true;
        badgeUpdates?.Stop();
        // Home offers it anew on the next arrival; nothing that still closes above home asks whether to quit.
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(SceneManager.quitAppli);
    }

    /// <summary>From an app or a visit.</summary>
    public void ComeBack(int visited = 0)
    {
        Arrival = new(IsLocked: false, Visited: visited);
        IsLeft = false;
    }

    protected override void OnCreate()
    {
        Arrival = nextArrival;
        nextArrival = new();
        AppSceneManager.ResetStackScenes();
        ShowLoading();
        ZuderirirNoticeManager.Create();
        base.OnCreate();
    }

    protected override void OnEnable() => BackButtonManager.AllDeleteBackAction();

    protected override IEnumerator? OnFirstFrame()
    {
        instance ??= this;
        // These overlays outlive home; every screen after it can count on them.
        _ = NoticeWidManager.Instance;
        _ = Launcher.Instance;
        ReleaseOtherAssets();
        Blur();
        seqMng.Start(this);
        return FollowProgramme();
    }

    protected override void OnDestroy()
    {
        seqMng.Stop();
        HomeSystem.DestroySingleton();
        if (instance == this)
            instance = null;
        Leave();
        Sharpen();
        base.OnDestroy();
    }

    /// <summary>Frees the pictures and bundles that other screens loaded.</summary>
    internal static void ReleaseOtherAssets()
    {
        GeneralImageManager.ClearCacheByTagWithout(LoadTagGenerator.TagNameHome);
        AssetBundles.Manager.UnloadAssetByTagWithout(LoadTagGenerator.TagNameHome);
    }

    /// <summary>The room lies behind the door, or the login bonus has just closed.</summary>
    public bool IsBlurred => blur != null;

    /// <summary>Whatever is in front of the room is blurred instead, so nothing may lie there but dialogs.</summary>
    public void Blur() => blur ??= new Hold(Off.Sharpness);

    /// <summary>The room is what the player looks at, or an app that covers it.</summary>
    public void Sharpen()
    {
        blur?.Dispose();
        blur = null;
    }
}

/// <summary>How the player comes home. Whoever loads the scene says so.</summary>
/// <param name="IsLocked">The way leads through the door.</param>
/// <param name="EventId">The event whose page opens; 0 for none.</param>
/// <param name="AnniversaryId">The anniversary whose dialog opens; 0 for none.</param>
/// <param name="Visited">Whose visit has just ended; 0 after anything else.</param>
public sealed record Arrival(
    bool IsLocked = true,
    bool IsFromTitle = false,
    int EventId = 0,
    int AnniversaryId = 0,
    int Visited = 0
);
