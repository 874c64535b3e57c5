namespace KITRA.SceneJOBS;

using System.Collections;
using Engine;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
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
    public static bool IsFromMission { get; set; }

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
    }

    public override IEnumerator InterrputBeforePrepare()
    {
        mapViewManager.StopJobTimeCounters();
        yield break;
    }

    public override IEnumerator Resume()
    {
        yield return InitializeProc();
        if (!isOpenVipModalFirst)
            yield break;
        OpenVipModal();
        isOpenVipModalFirst = false;
    }

    public override IEnumerator Release()
    {
        IsFromMission = false;
        return base.Release();
    }

    public void ReturnPrevApp() => IsReturnPrevApp = true;

    public void ReturnHome() => IsReturnHome = true;

    public bool OpenVipModal()
    {
        if (ModalManager.OpenVip() is not { } dialog)
            return false;
        dialog.onShopAction = () => isOpenVipModalFirst = true;
        dialog.onJoinedAction = UpdateCrew;
        return true;
    }

    /// <summary>Shows the work column that VIP opens.</summary>
    static void UpdateCrew()
    {
        OpenWhatWasEarned();
        MemberListUI.Instance?.UpdateInfo();
    }

    IEnumerator InitializeProc()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_JOB_API"));
        yield return CallGetJobListApi(false);
        OpenWhatWasEarned();
        LoadingManager.AddProgressCount();
        if (header.Exists())
        {
            header.Initialize();
            header.OnPressHomeButton = ReturnHome;
            header.OnPressBackAppButton = ReturnPrevApp;
        }
        jobsUI.Initialize();
        mapViewManager.Initialize();
    }

    /// <summary>The list is fetched only once, so parts cleared and levels gained since are applied here.</summary>
    static void OpenWhatWasEarned()
    {
        if (ResponseCache.MetaGetData is not { } master || UserManager.GetCurrentUser() is not { } user)
            return;
        var total = 0;
        foreach (var job in JobDataManager.JobDatas)
        {
            total += job.JobCount;
            if (
                !job.IsOpen
                && job.Accesses is [var access, ..]
                && QuestClearDataManager.GetPartClearInfo(access.id) is { is_clear: not 0 }
            )
                job.Data!.is_open = 1;
        }
        foreach (var row in master.GetJobColumns() ?? [])
        {
            var isEarned = (row.is_vip != 1 || user.is_vip == 1) && row.need_lv <= user.level && row.need_count <= total;
            if (isEarned && JobDataManager.GetColumn(row.no)?.Data is { } column)
                column.is_open = 1;
        }
    }
}
