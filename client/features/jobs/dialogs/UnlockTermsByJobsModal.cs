/*
 * Shows the jobs that a shut shop requires as rows, rebuilt from the given list at each opening. A
 * row compares the job's count with the count needed and offers its button only while that is not
 * met. A tap runs from the row to the dialog: the row scrolls the street to the shop, then its
 * callback either reports that the job is under way or swaps this dialog for the shop's details.
 */
namespace KITRA.SceneJOBS.UI.Modal.UnlockTerms;

using KITRA.Common;
using KITRA.SceneJOBS.UI.Modal.ShopDetail;
using KITRA.SceneJOBS.UI.ShopMark;
using NeedJob = KITRA.Network.Response.MasterJob.List.NeedJob;

/// <summary>Lists the jobs that must be done before a shop opens, each with the way there.</summary>
public sealed class UnlockTermsByJobsModal : JobsDialog
{
    public required TermsShopUI rowTemplate;
    public required Node rootTerms;

    readonly List<TermsShopUI> termsIcons = [];

    public static UnlockTermsByJobsModal? Instance => JobsUI.Current?.unlockTermsByJobs;

    public void Open(Component host, IEnumerable<NeedJob> rows)
    {
        SetActive(this, true);
        ClearJobIcon();
        foreach (var row in rows)
            CreateJobIcon(row);
        SceneJOBS.Instance?.IsStreetBlurred = true;
        host.StartRoutine(PlayIn("Wid_In"));
    }

    /// <summary>False when the shop's dialog opens next: it takes over the blur.</summary>
    public void Close(bool is_play_blur) => StartRoutine(CloseProc(is_play_blur));

    protected override void Cancel() => Close(true);

    void ClearJobIcon()
    {
        termsIcons.ForEach(row => row.Node.Destroy());
        termsIcons.Clear();
    }

    void CreateJobIcon(NeedJob need)
    {
        var row = Instantiate(rowTemplate, rootTerms)!;
        SetActive(row, true);
        row.Initialize(need);
        row.buttonShopAction = GoToJob;
        termsIcons.Add(row);
    }

    void GoToJob(JobDataManager.JobData job)
    {
        if (!IsOpen)
            return;
        // The row has already scrolled the street by now, so a running job only gets its toast and
        // the dialog stays open.
        if (job.IsProgress(true))
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("JOBS_MODAL_LOCK_JOBPOINT_SETUP_JOB"));
            return;
        }
        ShopDetailsModal.Instance?.Open(job.JobID, null, null);
        Close(false);
    }

    IEnumerator CloseProc(bool is_play_blur)
    {
        if (is_play_blur)
            SceneJOBS.Instance?.IsStreetBlurred = false;
        // The blur is lifted before this wait, so the street clears while the dialog moves out;
        // the dialog is switched off only once the clip is over.
        yield return PlayOut("Wid_Out");
        SetActive(this, false);
    }
}

/// <summary>One job that a shut shop waits for, and how often it has been done.</summary>
public sealed class TermsShopUI : UIBase
{
    public required RawPicture iconShop;
    public required Text textShopName,
        textWorkCount;
    public required Slider gauge;
    public required Button buttonShop;
    public required Node iconWorkCount,
        iconWorkFinish;
    public Color completedJobMarkColor = Color.White;

    [Runtime]
    public Action<JobDataManager.JobData>? buttonShopAction;

    NeedJob? needJobInfo;

    public void Initialize(NeedJob need)
    {
        needJobInfo = need;
        // An unknown job, or one without master data, leaves the row as the template has it.
        if (JobDataManager.GetJob(need.job_id) is not { MasterJob: { } master } job)
            return;
        ShopIconGenerator.GenerateIcon(iconShop, master.job_code);
        textShopName.Value = master.job_title;
        var isMet = job.JobCount >= need.need_count;
        iconWorkCount.Active = !isMet;
        buttonShop.Node.Active = !isMet;
        iconWorkFinish.Active = isMet;
        iconShop.Color = isMet ? completedJobMarkColor : Color.White;
        textWorkCount.Value = LocalizeManager.Format("JOBS_MODAL_LOCK_JOBPOINT_NEEDED_JOBSCOUNT", job.JobCount, need.need_count);
        // The cast comes before the division: 3 of 5 gives 0.6, where whole numbers would give 0.
        // Math.Max keeps a need of 0 from dividing by zero.
        SetSliderValue(gauge, (float)job.JobCount / Math.Max(1, need.need_count));
        SetButtonListener(buttonShop, OnPressJobButton);
    }

    void OnPressJobButton()
    {
        // The job is looked up again, so that the tap goes by its state now and not by that at the
        // opening.
        if (JobDataManager.GetJob(needJobInfo!.job_id) is not { } job || MapViewManager.Instance is not { } map)
            return;
        SePlayer.PlaySE(SeId.DecideSmall, false);
        if (!job.IsOpen)
        {
            ToastCommonManager.SetToastCommon(
                LocalizeManager.Format("JOBS_MODAL_LOCK_JOBPOINT_NOT_UNLOCK", job.MasterJob?.job_title)
            );
            return;
        }
        map.MoveScrollByShop(map.GetShopByJobID(job.JobID), true);
        buttonShopAction?.Invoke(job);
    }
}
