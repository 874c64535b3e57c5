namespace KITRA.SceneHome;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Launcher;
using KITRA.Modal;
using KITRA.Notice;
using KITRA.SceneHome.App;
using KITRA.SceneHome.CSV;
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

    /// <summary>The size at which the clip "Camera_Blur_In" ends.</summary>
    const float FullBlur = 3.2f;

    static SceneHome? instance;
    static bool isPlayLockAnim = true;
    static int openEventTopID;
    static bool isOpenFromTitle;
    static bool bLeaveHome;

    public required Camera camera2d,
        cameraModal;
    public required BlurEffect camera2dBlur;
    public required ClipPlayer camera2dBlurAnim;

    /// <summary>Template of the dialog that explains the tracking permission.</summary>
    public Node? trackingDialog;

    readonly SequenceManager seqMng = new();

    public static Camera? Camera2d => instance?.camera2d;
    public static Camera? CameraModal => instance?.cameraModal;
    public static bool IsPlayLockAnim => isPlayLockAnim;
    public static bool IsOpenFromTitle => isOpenFromTitle;
    public static bool IsLeaveHome => bLeaveHome;

    /// <summary>The event whose page opens on arrival; 0 for none.</summary>
    public static int OpenEventTopID => openEventTopID;

    /// <summary>The anniversary whose dialog opens on arrival; 0 for none.</summary>
    public static int AnniversaryId { get; set; }

    /// <summary>Home is on top, has finished what it shows on arrival, and reacts to taps.</summary>
    public static bool TakesTaps =>
        instance.Exists()
        && instance.seqMng.CurrentSeqObj is MainSequence { IsFinished: true } or TutorialSequence { IsFinished: true }
        && InputSystem.Enabled
        && !SceneManager.IsLoading
        && !AppSceneManager.IsBusy
        && !LoadingManager.IsViewSimple
        && !IsCovered;

    static bool IsDialogOpen => ModalManager.ObjectList.Exists(static dialog => dialog.Exists() && dialog.Active);

    static bool IsCovered =>
        AppSceneManager.NumExecuteAppScenes(true) > 0
        || IsDialogOpen
        || global::Common.Modal.ModalBlur.IsAnyOpen
        || NoticeWidManager.IsOpen
        || HomeSystem.ViewEventList
        || HomeSystem.IsPlayPhoneNow
        || EventTopModalSetting.IsOpenEventTopModal;

    /// <summary>Loads home behind the loading overlay, which home takes away when it is ready.</summary>
    public static void PlayHomeScene(bool bLockAnim, bool bAddive, bool bActive, int open_event_id)
    {
        ShowLoading();
        isPlayLockAnim = bLockAnim;
        openEventTopID = open_event_id;
        isOpenFromTitle = SceneManager.CurrentSceneId == SceneId.SceneTitle;
        HomeSystem.IsOpenFromTitle = isOpenFromTitle;
        SceneManager.LoadAsync(SceneId.SceneHome, bAddive, bActive);
    }

    static void ShowLoading()
    {
        LoadingManager.SetSimpleLoading(true, false, true, true);
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_LOADHOMESCENE"));
        LoadingManager.SetProgressMax(LoadingSteps);
        LoadingManager.SetProgressCurrent(0);
    }

    public static void ResetEventTopID() => openEventTopID = 0;

    public static void LeaveScene()
    {
        bLeaveHome = true;
        StopCallApiBadgeUpdates();
    }

    public static void Reset()
    {
        AnniversaryId = 0;
        isPlayLockAnim = true;
        isOpenFromTitle = false;
        openEventTopID = 0;
        responseLoginBonus = null;
        currentSaleList = null;
        PrevIcons.Clear();
        PopedSaleIds.Clear();
        PutOffSaleIds.Clear();
    }

    protected override void OnCreate()
    {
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
        SetCameraBlur(true);
        HomeSystem.AddBootSceneCount();
        seqMng.Start(this);
        return FollowProgramme();
    }

    protected override void OnDestroy()
    {
        seqMng.Stop();
        HomeSystem.DestroySingleton();
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(SceneManager.quitAppli);
        if (instance == this)
            instance = null;
        LeaveScene();
        base.OnDestroy();
    }

    /// <summary>Frees the pictures and bundles that other screens loaded.</summary>
    internal static void ReleaseOtherAssets()
    {
        GeneralImageManager.ClearCacheByTagWithout(LoadTagGenerator.TagNameHome);
        AssetBundles.Manager.UnloadAssetByTagWithout(LoadTagGenerator.TagNameHome);
    }

    public static bool IsBlurred => instance?.camera2dBlur is { Enabled: true };

    public void SetCameraBlur(bool bActive)
    {
        if (!camera2dBlur.Exists())
            return;
        camera2dBlur.Size = FullBlur;
        camera2dBlur.Enabled = bActive;
    }

    public static IEnumerator PlayCameraBlurOut()
    {
        // Without a blur there is nothing to clear.
        if (instance is not { camera2dBlurAnim: { } clips, camera2dBlur.Enabled: true } home)
            yield break;
        yield return clips.Play("Camera_Blur_Out");
        home.SetCameraBlur(false);
    }
}
