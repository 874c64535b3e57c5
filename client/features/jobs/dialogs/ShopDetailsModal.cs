namespace KITRA.SceneJOBS.UI.Modal.ShopDetail;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.SceneJOBS.UI.Dir;
using KITRA.SceneJOBS.UI.MemberList;
using KITRA.SceneJOBS.UI.Modal.CharacterSelect;
using KITRA.SceneJOBS.UI.ShopMark;

/// <summary>A shop's advert: what the job takes and pays, the slots for who goes, and the start.</summary>
public sealed class ShopDetailsModal : JobsDialog
{
    const int SecondsByOneHour = 3600,
        SecondsByOneMinute = 60;
    const float TotalCountSeconds = .35f;

    public required JoinCharacterIcon slotTemplate;
    public required Node rootCharacter,
        rootItem;
    public required ItemSUI itemS;
    public required RawPicture iconShop;
    public required Text textShopName,
        textShopInfo,
        textWorkTimes,
        textWorkTimeNontation,
        textRewards,
        textNums,
        textTotalRewards,
        textJobCount;
    public required Button buttonStart;

    readonly List<JoinCharacterIcon> joinCharacters = [];
    JobDataManager.JobData? currentJob;
    Action? closeAction;
    int shownTotal;

    public static ShopDetailsModal? Instance => JobsUI.Current?.shopDetails;

    public override void Initialize()
    {
        base.Initialize();
        SetButtonListener(buttonStart, OnPressStart);
    }

    public void Open(int job_id, Action? open_action, Action? close_action)
    {
        if (JobDataManager.GetJob(job_id) is not { } job || SceneJOBS.Instance is not { } scene)
            return;
        MemberListUI.Instance?.EnableIconButton = false;
        open_action?.Invoke();
        closeAction = () =>
        {
            MemberListUI.Instance?.EnableIconButton = true;
            close_action?.Invoke();
        };
        scene.IsStreetBlurred = true;
        SetActive(this, true);
        Set(job);
        SePlayer.PlaySE(SeId.JobSheet, false);
        scene.StartRoutine(PlayIn("Shop_Details_In"));
    }

    public void Close(bool is_play_endevents, bool is_out_blur) => StartRoutine(CloseProc(is_play_endevents, is_out_blur));

    public int[] GetJoinCharasID() => [.. joinCharacters.Select(slot => slot.CharaID).Where(id => id != 0)];

    protected override void Cancel() => Close(true, true);

    void Set(JobDataManager.JobData job)
    {
        currentJob = job;
        CreateSlots(job);
        SetText(textShopName, job.MasterJob?.job_title);
        SetText(textShopInfo, job.MasterJob?.detail);
        textJobCount.Value = $"{job.JobCount:#,0}";
        ShopIconGenerator.GenerateIcon(iconShop, job.Code);
        var seconds = job.NeedTimeTotalSeconds;
        var inHours = seconds >= SecondsByOneHour;
        textWorkTimes.Value = $"{seconds / (inHours ? SecondsByOneHour : SecondsByOneMinute)}";
        textWorkTimeNontation.Value = LocalizeManager.Get(
            inHours ? "JOBS_MODAL_JOBSSETTING_JOBTIME_Hour" : "JOBS_MODAL_JOBSSETTING_JOBTIME_MIN"
        );
        textRewards.Value = LocalizeManager.Format("JOBS_MODAL_JOBSSETTING_DAILY_SALARY", $"{job.RewardVozed:#,0}");
        ShowItem(job);
        ShowTotal(GetJoinCharasID().Length * job.RewardVozed);
        UpdateJobsStatus();
    }

    /// <summary>Beside the wages no job brings more than one kind of item.</summary>
    void ShowItem(JobDataManager.JobData job)
    {
        var item = job.MasterJob?.reward_item?.FirstOrDefault();
        rootItem.Active = item != null;
        if (item != null)
            itemS.Init(item.item_id, item.count);
    }

    /// <summary>Offers the last crew again, less those who are out on another job.</summary>
    void CreateSlots(JobDataManager.JobData job)
    {
        ClearJoinCharacter();
        var free = JobDataManager.GetUnSetColumnsCount();
        var preset = (job.CharacterIDs ?? []).FindAll(id => JobDataManager.GetJobBySetCharaID(id, true, true) == null);
        for (var i = 0; i < job.MasterJob?.max_character_count; i++)
        {
            var slot = Instantiate(slotTemplate, rootCharacter)!;
            var id = preset.ElementAtOrDefault(i);
            SetActive(slot, true);
            slot.Initialize(i >= free, id, job.IsBonusByCharaID(id));
            slot.buttonAction = () => OnClickCharaIcon(slot);
            joinCharacters.Add(slot);
        }
    }

    void ClearJoinCharacter()
    {
        joinCharacters.ForEach(slot => slot.Node.Destroy());
        joinCharacters.Clear();
    }

    void UpdateJobsStatus()
    {
        var count = GetJoinCharasID().Length;
        textNums.Value = LocalizeManager.Format("JOBS_MODAL_JOBSSETTING_TOLL", $"{count:#,0}");
        var from = shownTotal;
        var to = count * currentJob!.RewardVozed;
        Tween.Run(textTotalRewards.Node, share => ShowTotal(from + (int)((to - from) * share)), TotalCountSeconds);
        SetButtonInteractable(buttonStart, count > 0);
    }

    void ShowTotal(int total)
    {
        shownTotal = total;
        textTotalRewards.Value = $"{total:#,0}";
    }

    void OnClickCharaIcon(JoinCharacterIcon icon)
    {
        if (icon.IsLock)
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("JOBS_MODAL_JOBSSETTING_NOT_SET_CHARA"));
            return;
        }
        if (!IsOpen || SelectCharacterModal.Instance is not { } select)
            return;
        select.buttonIconCharaAction = id => Choose(icon, id);
        select.Open(this, new(icon.CharaID, [.. GetJoinCharasID().Where(id => id != icon.CharaID)], currentJob!.JobID));
    }

    /// <summary>Choosing a slot's own character empties it; one from another slot moves over.</summary>
    void Choose(JoinCharacterIcon tapped, int id)
    {
        var wasThere = tapped.CharaID == id;
        joinCharacters.Find(slot => slot.CharaID == id)?.UpdateView(0, false);
        if (!wasThere)
            tapped.UpdateView(id, currentJob!.IsBonusByCharaID(id));
        tapped.Spring();
        UpdateJobsStatus();
    }

    void OnPressStart()
    {
        if (!IsOpen)
            return;
        if (GetJoinCharasID().Length == 0)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("JOBS_MODAL_JOBSSETTING_NOT_SETTING_CHARA"));
        else
            StartRoutine(StartJobsProc());
        SePlayer.PlaySE(SeId.DecideSmall, false);
    }

    IEnumerator StartJobsProc()
    {
        var jobId = currentJob!.JobID;
        var call = SceneJOBS.CallJobSetApi(GetJoinCharasID(), jobId, true);
        using (new Hold(Off.Notices))
            yield return call;
        if (!call.HasResult())
            yield break;
        MemberListUI.Instance?.UpdateInfo();
        MapViewManager.Instance?.GetShopByJobID(jobId)?.UpdateInfo(false);
        DirManager.Instance!.OpenDirStart(closeAction);
        Close(false, false);
    }

    IEnumerator CloseProc(bool is_play_endevents, bool is_out_blur)
    {
        if (is_out_blur)
            SceneJOBS.Instance?.IsStreetBlurred = false;
        yield return PlayOut("Shop_Details_Out");
        if (is_play_endevents)
            closeAction?.Invoke();
        SetActive(this, false);
    }
}
