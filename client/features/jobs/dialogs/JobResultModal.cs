namespace KITRA.SceneJOBS.UI.Modal.Result;

using KITRA.Common.Item;
using KITRA.Network.Response;
using KITRA.Relation;

/// <summary>Shows what a job has earned: the wages counted up and its items. The workers' bond toasts follow when it closes.</summary>
public sealed class JobResultModal : JobsDialog
{
    public required RewardItem itemTemplate;
    public required Text textCoinNum;
    public required Node particleUp,
        rootItem,
        rootButtonClose,
        rootVip;
    public float vozedUpperCountTime = .7f,
        viewRewardItemInterval = .05f;

    /// <summary>Runs once, after the dialog has closed.</summary>
    [Runtime]
    public Action? widClosedAction;

    readonly List<RewardItem> rewardItems = [];

    public static JobResultModal? Instance => JobsUI.Current?.result;

    public void Open(Component host, JobResult result) => host.StartRoutine(OpenProc(result));

    public void Close() => StartRoutine(CloseProc());

    protected override void Cancel() => Close();

    static ItemType? TypeOf(JobResult.List reward) => (ItemType?)ResponseCache.MetaGetData?.GetItem(reward.item_id)?.item_type;

    IEnumerator OpenProc(JobResult result)
    {
        SceneJOBS.Instance?.IsStreetBlurred = true;
        SetActive(this, true);
        ResetStatus();
        using (new Hold(Off.BackKey))
            yield return PresentRewards(result, result.list ?? []);
        rootButtonClose.Active = true;
        BeginListening();
    }

    IEnumerator PresentRewards(JobResult result, JobResult.List[] rewards)
    {
        CreateRewardItems(rewards.Where(reward => TypeOf(reward) is not (null or ItemType.Virtual)));
        // It speaks of items.
        rootVip.Active = UserManager.IsVipUser() && rewardItems.Count > 0;
        yield return JobsInput.Play(animWid, "Result_In");
        ShowBondToasts(result);
        yield return FadeInRewardItemsProc();
        if (Array.Find(rewards, reward => TypeOf(reward) == ItemType.Virtual) is { } wages)
            yield return UpperVozedCount(wages.get_count);
        yield return OpenRewardItems();
    }

    void ResetStatus()
    {
        textCoinNum.Value = "0";
        rootButtonClose.Active = false;
        rewardItems.ForEach(item => item.Node.Destroy());
        rewardItems.Clear();
    }

    void CreateRewardItems(IEnumerable<JobResult.List> entries)
    {
        foreach (var entry in entries)
        {
            var item = Instantiate(itemTemplate, rootItem)!;
            SetActive(item, true);
            item.Set(entry.item_id, entry.get_count);
            rewardItems.Add(item);
        }
        rootItem.Active = rewardItems.Count > 0;
    }

    static void ShowBondToasts(JobResult result)
    {
        foreach (var gain in result.character ?? [])
            if (JobDataManager.GetBeforeCharaData(gain.character_id) is { } before)
                RelationInfoUI.Create(gain.character_id, gain.reward_lp, before.RelativeLp, before.Ll);
    }

    IEnumerator FadeInRewardItemsProc() => PlayInTurn(item => item.PlayRewardIn());

    IEnumerator OpenRewardItems() => PlayInTurn(item => item.PlayRewardOpen());

    IEnumerator PlayInTurn(Action<RewardItem> play)
    {
        foreach (var item in rewardItems)
        {
            play(item);
            yield return Wait.Seconds(viewRewardItemInterval);
        }
    }

    IEnumerator UpperVozedCount(int vozed)
    {
        SePlayer.PlaySE(SeId.JobWages, false);
        particleUp.Active = true;
        for (var time = 0f; time < vozedUpperCountTime && !JobsInput.WasPressed; time += Clock.Delta)
        {
            textCoinNum.Value = $"{(int)(vozed * time / vozedUpperCountTime):#,0}";
            yield return null;
        }
        textCoinNum.Value = $"{vozed:#,0}";
        particleUp.Active = false;
    }

    IEnumerator CloseProc()
    {
        SceneJOBS.Instance?.IsStreetBlurred = false;
        yield return PlayOut("Result_Out");
        var closed = widClosedAction;
        widClosedAction = null;
        SetActive(this, false);
        closed?.Invoke();
    }
}

/// <summary>An item among the wages: it comes in dimmed, and opens once the wages are counted.</summary>
public sealed class RewardItem : UIBase
{
    public required ItemSUI itemS;
    public required ClipPlayer animReward;

    public void Set(int item_id, int get_count) => itemS.Init(item_id, get_count);

    public void PlayRewardIn() => animReward.Play("Reward_In");

    public void PlayRewardOpen() => animReward.Play("Reward_Open");
}
