namespace KITRA.SceneJOBS;

using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.SceneHome;
using KITRA.SceneJOBS.UI;
using KITRA.SceneJOBS.UI.MemberList;
using KITRA.Tutorial;

/// <summary>The jobs app: a street of shops to which students are sent for wages, items and bond points.</summary>
public sealed partial class SceneJOBS : AppSceneBase
{
    public required JobsUI jobsUI;
    public required MapViewManager mapViewManager;
    public required HeaderViewManager header;

    /// <summary>The VIP dialog led to the shop, and opens again on the way back.</summary>
    bool isOpenVipModalFirst;

    public static SceneJOBS? Instance { get; private set; }

    public override string LocalizeLabel => "HOME_APP_PARTTIME";
    public override SceneId SceneID => SceneId.SceneJOBS;
    public override string BgmPath => "bgm004";

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Instance == this)
            Instance = null;
    }

    public override IEnumerator Prepare()
    {
        yield return InitializeProc();
        mapViewManager.HideBubbles();
    }

    public override IEnumerator Intro()
    {
        mapViewManager.PopBubbles();
        yield return TutorialManager.IntroduceOnce(TutorialType.Job);
        // Wages collected before a job's story are shown when the app comes back.
        if (JobDataManager.CurrentResult != null)
            PlayResult();
        else
            StartRoutine(ShowOpenedShops());
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        mapViewManager.StopJobTimeCounters();
        yield break;
    }

    public override IEnumerator Resume()
    {
        yield return InitializeProc();
        StartRoutine(ShowOpenedShops());
        if (!isOpenVipModalFirst)
            yield break;
        OpenVipModal();
        isOpenVipModalFirst = false;
    }

    public void ReturnPrevApp() => IsReturnPrevApp = true;

    public void ReturnHome() => IsReturnHome = true;

    public bool OpenVipModal()
    {
        if (ModalManager.OpenVip() is not { } dialog)
            return false;
        dialog.onShopAction = () => isOpenVipModalFirst = true;
        dialog.onJoinedAction = () => StartRoutine(UpdateCrew());
        return true;
    }

    /// <summary>Shows the work column that VIP opens.</summary>
    static IEnumerator UpdateCrew()
    {
        yield return CallGetJobListApi(false);
        MemberListUI.Instance?.UpdateInfo();
    }

    IEnumerator InitializeProc()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_JOB_API"));
        yield return CallGetJobListApi(false);
        LoadingManager.AddProgressCount();
        // To a newcomer every shop is new: a ride to the latest would leave the others out of view.
        if (TutorialManager.IsTutorial(TutorialType.Job, TutorialStep.Start))
            JobDataManager.ReleaseNewOpenJobs();
        if (header.Exists())
        {
            header.Initialize();
            header.OnPressHomeButton = ReturnHome;
            header.OnPressBackAppButton = ReturnPrevApp;
        }
        jobsUI.Initialize();
        mapViewManager.Initialize();
    }
}
