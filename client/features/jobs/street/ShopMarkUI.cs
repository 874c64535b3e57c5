namespace KITRA.SceneJOBS.UI.ShopMark;

using System.Numerics;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Response;
using KITRA.SceneJOBS.UI.Dir;
using KITRA.SceneJOBS.UI.MemberList;
using KITRA.SceneJOBS.UI.Modal.ShopDetail;
using KITRA.SceneJOBS.UI.Modal.UnlockTerms;
using KITRA.SceneJOBS.UI.OutSideShop;

/// <summary>One shop of the street: shut, or open with its bubble.</summary>
public sealed class ShopMarkUI : UIBase
{
    public required ClipPlayer animUnLock;
    public required Node rootUnLock,
        rootLock;
    public required Button buttonLock,
        buttonHukidasi;
    public required ShopInfoUI shopInfo;

    MasterJob.List? jobData;

    public int JobID => jobData?.job_id ?? 0;
    public Node Rect => Node;
    public bool HasBubble => shopInfo.Node.ActiveInTree;
    public bool IsBubbleInView => !shopInfo.IsOutsideView;

    JobDataManager.JobData? Job => JobDataManager.GetJob(JobID);

    protected override void OnCreate()
    {
        SetButtonListener(buttonHukidasi, OnPressShopInfo);
        SetButtonListener(buttonLock, OpenLockInfoModal);
        shopInfo.inOutScreenInfoAction = SetActiveOutSideInfo;
    }

    public void Initialize(MasterJob.List row)
    {
        jobData = row;
        UpdateInfo(false);
    }

    /// <summary>A shop that wages have just opened stays shut until its opening has been shown.</summary>
    public void UpdateInfo(bool is_unlocked)
    {
        if (Job is not { } job)
            return;
        var isOpen = job.IsOpen && (is_unlocked || !JobDataManager.IsNewOpenJob(JobID));
        rootLock.Active = !isOpen;
        rootUnLock.Active = isOpen;
        shopInfo.Node.Active = isOpen;
        shopInfo.Initialize(job, this);
    }

    public void ResetShopInfo() => shopInfo.Reset();

    public void OpenSettingModal() => ShopDetailsModal.Instance?.Open(JobID, null, null);

    public IEnumerator PlayUnlockAnim()
    {
        SePlayer.PlaySE(SeId.JobSheet, false);
        return JobsInput.Play(animUnLock, "Lock_Open");
    }

    public void PlayScrollAnim() => shopInfo.PlayAnimAttention();

    public void HideBubble() => shopInfo.Node.Scale = Vector2.Zero;

    public void PopBubble(float delay) => shopInfo.Pop(delay);

    public void StopJobTimeCount() => shopInfo.StopTimeCountProc();

    void OpenLockInfoModal()
    {
        SePlayer.PlaySE(SeId.DecideBig, false);
        // After a failed job list every shop is shut, and there is nothing to say about it.
        if (Job is not { } job)
            return;
        if (jobData?.need_job is { Length: > 0 } needs)
            UnlockTermsByJobsModal.Instance?.Open(this, needs);
        else if (job.Accesses is [var access, ..])
        {
            // A chapter that is not open yet can only be named.
            if (MasterQuestDataManager.GetMode(access.id) != null && UnlockTermsByScenarioModal.Instance is { } story)
                story.Open(this, job, access.id);
            else
                ToastCommonManager.SetToastCommon(
                    LocalizeManager.Format("JOBS_LOCK_JOBPOINT_TOAST", MasterQuestDataManager.GetPartName(access.id))
                );
        }
    }

    void OnPressShopInfo()
    {
        var status = shopInfo.Status;
        SePlayer.PlaySE(status == ShopInfoUI.ShopStatus.EndWork ? SeId.DecideSmall : SeId.DecideBig, false);
        if (status == ShopInfoUI.ShopStatus.Wait)
            OpenSettingModal();
        else if (status == ShopInfoUI.ShopStatus.EndWork)
            StartRoutine(EndJobsProc());
    }

    IEnumerator EndJobsProc()
    {
        using var overlays = new Hold(Off.Overlays);
        yield return SceneJOBS.CallJobResultApi(JobID, true);
        // After a refusal the wages are still to collect, so the bubble stays as it is.
        if (JobDataManager.CurrentResult is not { } result)
            yield break;
        result.JobID = JobID;
        var story = result.ScenarioID;
        yield return DirManager.Instance!.OpenDirFinish(() => ShowResult(story), false, story != 0);
    }

    /// <summary>A story comes first; the app then opens anew and shows the wages.</summary>
    IEnumerator ShowResult(int story)
    {
        if (story != 0)
        {
            yield return LoadingManager.SetScreenCaptureLoading();
            if (Adv.Manager.PlayFromJob(story, SceneId.SceneJOBS, jobData!.job_code))
                yield break;
            LoadingManager.SetSimpleLoading(false);
        }
        MemberListUI.Instance?.UpdateInfo();
        ResetShopInfo();
        SceneJOBS.Instance?.PlayResult();
    }

    void SetActiveOutSideInfo(bool isOutSide)
    {
        if (OutSideShopInfoManager.Instance is not { } markers)
            return;
        var side = shopInfo.IsRightOfCentre ? OutSideShopInfoManager.CreatePoint.Right : OutSideShopInfoManager.CreatePoint.Left;
        foreach (var id in shopInfo.CharaIDs)
        {
            markers.UnRegistInfo(id);
            if (isOutSide)
                markers.RegistInfo(id, side);
        }
    }
}
