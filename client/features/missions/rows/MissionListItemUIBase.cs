namespace KITRA.SceneMission;

using KITRA.Network.Response;
using static MissionDataController;

/// <summary>One order: its title, progress and rewards, and the button that claims it or leads to it. Templates may lack any view.</summary>
public class MissionListItemUIBase : UIBase
{
    /// <summary>How dark a stamp is before the server has answered.</summary>
    public const float LightStamp = .5f;

    public required ClipPlayer anim;
    public required Text infoText,
        num_text;
    public Text? period_text,
        btnText,
        getBtnText;
    public required Button btn,
        getBtn;

    /// <summary>Covers the rewards while they can be claimed, so that a tap on them claims.</summary>
    public Button? rewardItemBtn;

    /// <summary>The reward icons; before the order is finished, a tap on one shows its details.</summary>
    public Group? rewards;
    public required Slider gauge;
    public Picture? bgImage,
        bgClearImage;
    public required Node disable,
        bgObj,
        clearBgObj,
        missionEndObj;

    /// <summary>The light stamp of an order whose claim has not been answered yet.</summary>
    public required Node asked;
    public List<MissionRewardItemUI> rewardItemList = [];
    public Color clearNumTextColor,
        numTextColor;

    /// <summary>What fades once the order is received, and how far.</summary>
    public required Group face;
    public float receivedAlpha = .45f;

    protected MissionData? mission;

    Routine? stamping;
    Action? returnHomeAct;
    int oldStatus = -1;

    public int orderId => mission?.OrderId ?? 0;
    public int Status => mission?.Status ?? -1;
    public bool isAnim => stamping is { IsRunning: true };

    /// <summary>How long its next stamp waits for those of the rows above.</summary>
    public float StampDelay { get; set; }

    public virtual void Init(MissionData mission, Action? returnHome, int eventType)
    {
        var isOther = mission.OrderId != orderId;
        this.mission = mission;
        returnHomeAct = returnHome;
        if (isOther)
        {
            oldStatus = -1;
            Node.Name = $"Order{orderId}";
            infoText.Value = mission.master_mission.order_title;
            ShowRewards(mission.master_mission);
        }
        Progress(mission);
        ShowButtons(mission, eventType);
        ShowPeriod(mission);
    }

    /// <summary>Tints the two backgrounds; a text that is no colour leaves its picture as it is.</summary>
    public void SetColor(string bgColor, string bgClearColor)
    {
        foreach (var (image, text) in new[] { (bgImage, bgColor), (bgClearImage, bgClearColor) })
            if (image.Exists() && Color.TryParse(text, out var color))
                image.Color = color with { A = image.Color.A };
    }

    /// <summary>The mission has ended: an order in progress can no longer be worked on.</summary>
    public void LockMove()
    {
        if (mission?.Status != MissionStatus.InProgress)
            return;
        missionEndObj.Active = true;
        btn.Node.Active = false;
        getBtn.Node.Active = false;
    }

    public void OnClick()
    {
        if (mission?.Status == MissionStatus.InProgress)
            MissionJump.Go(mission, returnHomeAct);
    }

    public void OnClick_OnlyGet()
    {
        if (mission is { IsClaimable: true })
            SceneMission.Claim(orderId);
    }

    protected virtual void ShowRewards(MasterMission.Tab.Mission.Order order) => MissionRewardItemUI.Fill(rewardItemList, order);

    protected override void OnDisable()
    {
        // Hiding stops the stamp's clip midway, so show its final state.
        if (mission != null)
            ShowReceived(mission.Status == MissionStatus.Received);
    }

    void Progress(MissionData order)
    {
        var need = order.master_mission.need_value;
        var done = Math.Min(order.mission.progress_value, need);
        var isOpen = order.Status == MissionStatus.InProgress;
        gauge.Max = need;
        SetSliderValue(gauge, done);
        num_text.Value = MissionText.Rate(done, need);
        num_text.Color = isOpen ? numTextColor : clearNumTextColor;
        asked.Active = order.IsAsked;
        bgObj.Active = order.Status != MissionStatus.Receivable;
        clearBgObj.Active = order.Status == MissionStatus.Receivable;
        if (order.Status == oldStatus)
            return;
        stamping?.Stop();
        anim.Stop();
        if (order.Status == MissionStatus.Received && oldStatus != -1 && Node.ActiveInTree)
            stamping = StartRoutine(Stamp());
        else
            ShowReceived(order.Status == MissionStatus.Received);
        oldStatus = order.Status;
    }

    IEnumerator Stamp()
    {
        if (StampDelay > 0)
            yield return Wait.Seconds(StampDelay);
        ShowReceived(true);
        anim.Play("Mission_Sumi");
        yield return Wait.While(() => anim is { IsPlaying: true });
    }

    void ShowPeriod(MissionData order)
    {
        var hasPeriod = order.mission.close != "" && order.Status == MissionStatus.InProgress;
        SetActive(period_text, hasPeriod);
        if (hasPeriod)
            SetText(period_text, MissionText.Period("MISSION_PANEL_PERIOD", order.mission.Close));
    }

    void ShowReceived(bool isReceived)
    {
        if (!face.Exists() || !disable.Exists())
            return;
        disable.Active = isReceived;
        disable.Scale = new(1);
        disable.Need<Group>().Alpha = 1;
        face.Alpha = isReceived ? receivedAlpha : 1;
        face.Node.Scale = new(1);
        face.Node.Active = face.Alpha > 0;
    }

    void ShowButtons(MissionData order, int eventType)
    {
        var leadsAway = eventType != EventMissionType.Use && order.master_mission.access is [{ access_type: not 0 }, ..];
        var canGo = leadsAway && order.Status == MissionStatus.InProgress;
        missionEndObj.Active = false;
        SetText(btnText, LocalizeManager.Get(order.master_mission.is_charge == 1 ? "MISSION_CHARGE_BTN" : "MISSION_GO_BTN"));
        SetText(getBtnText, LocalizeManager.Get("MISSION_GET_REWARD_BTN"));
        btn.Node.Active = canGo;
        // A row without a "go" button shows a disabled claim button; the slot of a page, which has no btnText, shows none.
        getBtn.Node.Active = order.IsClaimable || (order.Status == MissionStatus.InProgress && !canGo && btnText.Exists());
        SetButtonInteractable(getBtn, order.IsClaimable);
        SetActive(rewardItemBtn, order.Status == MissionStatus.Receivable);
        rewards?.BlocksTouches = order.Status != MissionStatus.Receivable;
        SetButtonListener(btn, OnClick);
        SetButtonListener(getBtn, OnClick_OnlyGet);
        SetButtonListener(rewardItemBtn, OnClick_OnlyGet);
    }
}
