namespace KITRA.SceneJOBS.UI.Modal.UnlockTerms;

using KITRA.SceneHome.App;
using KITRA.SceneJOBS.UI.ShopMark;
using KITRA.SceneQuest;
using SceneQuest = KITRA.SceneQuest.SceneQuest;

/// <summary>Names the scene of the story that a shop waits for, and leads to it.</summary>
public sealed class UnlockTermsByScenarioModal : JobsDialog
{
    public required RawPicture iconShop;
    public required Text textTitle;
    public required Button buttonScenario;

    int transitionPart;

    public static UnlockTermsByScenarioModal? Instance => JobsUI.Current?.unlockTermsByScenario;

    public override void Initialize()
    {
        base.Initialize();
        SetButtonListener(buttonScenario, OnPressScenarioButton);
    }

    /// <param name="host">Runs the opening, which this dialog cannot while it is hidden.</param>
    /// <param name="job">The shut shop.</param>
    /// <param name="partId">The part that tells the story, of a chapter that is open.</param>
    public void Open(Component host, JobDataManager.JobData job, int partId)
    {
        transitionPart = partId;
        ShopIconGenerator.GenerateIcon(iconShop, job.Code);
        textTitle.Value = LocalizeManager.Format("JOBS_LOCK_JOBPOINT_TOAST", MasterQuestDataManager.GetPartName(partId));
        SceneJOBS.Instance?.IsStreetBlurred = true;
        host.StartRoutine(PlayIn("Wid_In"));
    }

    protected override void Cancel() => StartRoutine(CloseProc());

    void OnPressScenarioButton()
    {
        if (!IsOpen)
            return;
        SePlayer.PlaySE(SeId.DecideBig, false);
        SceneJOBS.Instance?.StartRoutine(GoToStory());
    }

    /// <summary>Closes first: on the way back the shop may be open.</summary>
    IEnumerator GoToStory()
    {
        yield return CloseProc();
        // To the chapter and not to the scene itself, which may lie some lanterns ahead.
        var map = MapId.OfPart(transitionPart);
        SceneQuest.Option.SetBootInfo(map.Mode, map.Chapter);
        AppSceneManager.LoadAppScene(SceneId.SceneQuest, null);
    }

    IEnumerator CloseProc()
    {
        SceneJOBS.Instance?.IsStreetBlurred = false;
        yield return PlayOut("Wid_Out");
        SetActive(this, false);
    }
}
