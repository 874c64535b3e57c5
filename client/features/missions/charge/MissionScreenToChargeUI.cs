namespace KITRA.SceneMission;

/// <summary>A mission of buying or spending gems, with one large window for each order.</summary>
public sealed class MissionScreenToChargeUI : MissionPagedScreenBase
{
    public required Text infoText;
    public required MissionChargeWindowUI panelPrefab;

    int windowNo;

    public override void Init(
        MissionDataController missionData,
        int tabId,
        int missionId,
        Action? tabBadgeAct,
        Action? returnHomeAct
    )
    {
        var orders = missionData.GetMissionList(tabId, missionId)?.missionDatas ?? [];
        windowNo = Math.Max(0, orders.FindIndex(order => order.Status != MissionStatus.Received));
        base.Init(missionData, tabId, missionId, tabBadgeAct, returnHomeAct);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetButtonListener(rewardDetailsBtn, ViewPanelRewardInfo);
    }

    protected override void ShowOrders()
    {
        var orders = missionDataList!.missionDatas;
        infoText.Value = missionDataList.master_mission!.detail;
        rewardDetailsBtn.Node.Active = orders.Exists(order => order.master_mission.HasCard());
        OfferClaimAll(orders);
        FillRows(panelPrefab, orders);
        foreach (var (index, window) in rows.Index())
            Rest(window.Node, index == windowNo);
        ShowPageNumber(windowNo, rows.Count);
    }

    protected override void Turn(int step)
    {
        if (rows.Count < 2)
            return;
        var leaving = (MissionChargeWindowUI)rows[windowNo];
        windowNo = (windowNo + step + rows.Count) % rows.Count;
        var coming = (MissionChargeWindowUI)rows[windowNo];
        leaving.StartRoutine(WindowOutAnim(leaving.turnAnim, step > 0 ? "Mission_Charge_C_L" : "Mission_Charge_C_R"));
        SlideIn(coming.turnAnim, step > 0 ? "Mission_Charge_R_C" : "Mission_Charge_L_C");
        ShowPageNumber(windowNo, rows.Count);
    }

    static IEnumerator WindowOutAnim(ClipPlayer window, string clip)
    {
        window.Play(clip);
        yield return Wait.While(() => window.IsPlayingClip(clip));
        // A quick turn back may have brought it in again.
        if (!window.IsPlaying)
            window.Node.Active = false;
    }

    public override void AfterReward()
    {
        if (windowNo < rows.Count - 1 && missionDataList?.missionDatas[windowNo].Status == MissionStatus.Received)
            ViewRight();
    }
}

/// <summary>A mission of buying or spending gems, as a list.</summary>
public sealed class MissionScreenToChargeListUI : MissionEventScreenBase
{
    public required MissionListItemUIBase panelPrefab;

    protected override void OnCreate() => SetButtonListener(rewardDetailsBtn, ViewPanelRewardInfo);

    protected override void ShowOrders()
    {
        rewardDetailsBtn.Node.Active = missionDataList!.missionDatas.Exists(order => order.master_mission.HasCard());
        OfferClaimAll(missionDataList.missionDatas);
        EndListAboveClaimAll();
        FillRows(panelPrefab, missionDataList.missionDatas);
    }
}
