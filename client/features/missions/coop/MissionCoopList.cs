namespace KITRA.SceneMission;

using System.Numerics;
using static MissionDataController;

/// <summary>The town's total, on a gauge from which one lantern hangs for each goal.</summary>
public sealed class MissionCoopList : UIBase
{
    [Runtime]
    public Action? OnChallenge;

    [Runtime]
    public Action<int>? OnGet;
    public required MissionCoopListItem itemPrefab;
    public required Text textTotalNum,
        textComplete,
        textMissionInfo,
        textBeforeJoin;
    public required Slider sliderGauge;
    public required Button buttonChallenge;

    /// <summary>Gold as long as nothing waits to be claimed.</summary>
    public required KITRA.Modal.Button challengeLook;
    public required Node goBeforeJoin;

    readonly List<MissionCoopListItem> items = [];

    /// <summary>The gauge's value, in which each of the ascending goals is one unit.</summary>
    public static float SliderValue(long total, List<long> needs)
    {
        var next = needs.FindIndex(need => total < need);
        if (next < 0)
            return needs.Count;
        var before = next == 0 ? 0 : needs[next - 1];
        return next + (float)(total - before) / (needs[next] - before);
    }

    public void CreateView(MissionDataList missionData)
    {
        var entry = missionData.missionList!;
        var goals = missionData.missionDatas.OrderBy(order => order.master_mission.need_value).ToList();
        var needs = goals.ConvertAll(order => order.master_mission.need_value);
        while (items.Count < goals.Count)
            items.Add(Instantiate(itemPrefab, itemPrefab.Node.Parent)!);
        foreach (var (index, item) in items.Index())
        {
            SetActive(item, index < goals.Count);
            if (index >= goals.Count)
                continue;
            item.Init(goals[index], entry.is_join != 0, orderId => OnGet?.Invoke(orderId));
            var place = new Vector2((index + 1f) / goals.Count, 1);
            item.Node.AnchorMin = place;
            item.Node.AnchorMax = place;
        }
        SetSlider(entry.progress_value, needs);
        SetTotal(entry.progress_value, needs[^1]);
        var isDone = entry.is_join != 0 && entry.progress_value >= needs[^1];
        textMissionInfo.Value = isDone ? LocalizeManager.Get("MISSION_COOP_DONE") : missionData.master_mission!.detail;
        goBeforeJoin.Active = entry.is_join == 0;
        buttonChallenge.Node.Active = !isDone && missionData.master_mission!.access is [{ access_type: > 0 }, ..];
        SetButtonListener(buttonChallenge, () => OnChallenge?.Invoke());
        SetChallengeButton(true);
        SetJoinText(true);
    }

    public void SetEventClose()
    {
        SetChallengeButton(false);
        SetJoinText(false);
    }

    void SetSlider(long total, List<long> needs)
    {
        sliderGauge.Max = needs.Count;
        sliderGauge.Value = SliderValue(total, needs);
    }

    void SetTotal(long total, long top)
    {
        textTotalNum.Node.Active = total < top;
        textComplete.Node.Active = total >= top;
        textTotalNum.Value = $"{total:#,0}";
    }

    void SetChallengeButton(bool bEnable) => SetButtonInteractable(buttonChallenge, bEnable);

    void SetJoinText(bool bEventOpen) =>
        textBeforeJoin.Value = LocalizeManager.Get(bEventOpen ? "MISSION_COOP_BEFORE_JOIN_1" : "MISSION_COOP_BEFORE_JOIN_2");
}

/// <summary>One goal with its rewards. Before the player has joined, every goal looks open.</summary>
public sealed class MissionCoopListItem : UIBase
{
    public List<MissionRewardItemUI> rewardItems = [];
    public required Text textBorderNum;
    public required Node goNotClear,
        goPresentButton,
        goClear;
    public required Button buttonGet;

    /// <summary>The colour of the goal's number, by status.</summary>
    public Color openColor,
        receivableColor,
        receivedColor;

    int orderId;

    public void Init(MissionData missionData, bool bJoin, Action<int> onGet)
    {
        rewardItems.ForEach(slot => slot.IsBare = true);
        if (orderId != missionData.OrderId)
            MissionRewardItemUI.Fill(rewardItems, missionData.master_mission);
        orderId = missionData.OrderId;
        Node.Name = $"Order{orderId}";
        SetViews(missionData, bJoin);
        SetButtonListener(buttonGet, () => onGet(orderId));
    }

    void SetViews(MissionData missionData, bool bJoin)
    {
        var status = bJoin ? missionData.Status : MissionStatus.InProgress;
        textBorderNum.Value = $"{missionData.master_mission.need_value:#,0}";
        textBorderNum.Color = status switch
        {
            MissionStatus.Receivable => receivableColor,
            MissionStatus.Received => receivedColor,
            _ => openColor,
        };
        goNotClear.Active = status == MissionStatus.InProgress;
        goPresentButton.Active = status == MissionStatus.Receivable;
        buttonGet.Node.Active = status == MissionStatus.Receivable;
        SetButtonInteractable(buttonGet, !missionData.IsAsked);
        goClear.Active = status == MissionStatus.Received;
    }
}
