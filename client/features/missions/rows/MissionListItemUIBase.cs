namespace KITRA.SceneMission;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Localize;
using KITRA.Network.Response;
using static MissionDataController;

/// <summary>One order: its title, progress and rewards, and the button that claims it or leads to it. Templates may lack any view.</summary>
public class MissionListItemUIBase : UIBase
{
    public ClipPlayer? anim;
    public Text? infoText,
        num_text,
        period_text,
        btnText,
        getBtnText;
    public Button? btn,
        getBtn;

    /// <summary>Lies over the rewards once they can be claimed: a tap on them does so.</summary>
    public Button? rewardItemBtn;

    /// <summary>The rewards, each of which otherwise shows its details.</summary>
    public Group? rewards;
    public Slider? gauge;
    public Picture? bgImage,
        bgClearImage;
    public Node? disable,
        badge,
        bgObj,
        clearBgObj,
        missionEndObj,
        rewardGetModalPrefab;
    public List<MissionRewardItemUI> rewardItemList = [];
    public Color clearNumTextColor,
        numTextColor;

    /// <summary>What fades once the order is received, and how far.</summary>
    public Group? face;
    public float receivedAlpha = .45f;

    /// <summary>When it answers true, a claim is not sent.</summary>
    [Runtime]
    public Func<bool>? IsTimeOver;

    protected MissionData? mission;

    Routine? stamping;
    Action? reloadAct,
        returnHomeAct,
        reCreateAct,
        afterRewardAct;
    int oldStatus = -1;
    bool isViewGetModal,
        isClaiming;

    public int orderId => mission?.OrderId ?? 0;
    public bool isAnim => stamping is { IsRunning: true };

    /// <summary>How long its next stamp waits for those of the rows above.</summary>
    public float StampDelay { get; set; }
    public bool IsLoaded => rewardItemList.TrueForAll(slot => slot.IsLoaded);

    public virtual void Init(
        MissionData mission,
        Action? reload,
        Action? returnHome,
        bool IsViewGetModal,
        int eventType,
        Action? afterReward = null
    )
    {
        var isOther = mission.OrderId != orderId;
        this.mission = mission;
        reloadAct = reload;
        returnHomeAct = returnHome;
        isViewGetModal = IsViewGetModal;
        afterRewardAct = afterReward;
        if (isOther)
        {
            oldStatus = -1;
            isClaiming = false;
            Node.Name = $"Order{orderId}";
            SetText(infoText, mission.master_mission.order_title);
            ShowRewards(mission.master_mission);
        }
        Progress(mission);
        ShowButtons(mission, eventType);
        ShowPeriod(mission);
    }

    public void SetAct(Action? reCreate) => reCreateAct = reCreate;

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
        SetActive(missionEndObj, true);
        SetActive(btn, false);
        SetActive(getBtn, false);
    }

    public void OnClick()
    {
        if (mission?.Status == MissionStatus.InProgress)
            MissionJump.Go(mission, returnHomeAct);
    }

    public void OnClick_OnlyGet()
    {
        if (mission?.Status == MissionStatus.Receivable && !isClaiming && IsTimeOver?.Invoke() != true)
            ToastCommonManager.StartCoroutineByInstance(Claim());
    }

    protected virtual void ShowRewards(MasterMission.Tab.Mission.Order order) => MissionRewardItemUI.Fill(rewardItemList, order);

    protected override void OnDisable()
    {
        // Hiding ends the stamp's clip wherever it is.
        if (mission != null)
            ShowReceived(mission.Status == MissionStatus.Received);
    }

    IEnumerator Claim()
    {
        isClaiming = true;
        yield return SceneMission.GetMissionReward(
            [orderId],
            reloadAct,
            reCreateAct,
            rewardGetModalPrefab,
            isViewGetModal,
            afterRewardAct
        );
        isClaiming = false;
    }

    void Progress(MissionData order)
    {
        var need = order.master_mission.need_value;
        var done = Math.Min(order.mission.progress_value, need);
        var isOpen = order.Status == MissionStatus.InProgress;
        gauge?.Max = need;
        SetSliderValue(gauge, done);
        SetText(num_text, MissionText.Rate(done, need));
        SetColor(num_text, isOpen ? numTextColor : clearNumTextColor);
        SetActive(badge, order.Status == MissionStatus.Receivable);
        SetActive(bgObj, order.Status != MissionStatus.Receivable);
        SetActive(clearBgObj, order.Status == MissionStatus.Receivable);
        if (order.Status == oldStatus)
            return;
        stamping?.Stop();
        anim?.Stop();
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
        anim?.Play("Mission_Sumi");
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
        SetActive(missionEndObj, false);
        SetText(btnText, LocalizeManager.Get(order.master_mission.is_charge == 1 ? "MISSION_CHARGE_BTN" : "MISSION_GO_BTN"));
        SetText(getBtnText, LocalizeManager.Get("MISSION_GET_REWARD_BTN"));
        SetActive(btn, canGo);
        // A row shows a disabled claim button where it has no other; a slot, which is its own button, does not.
        SetActive(
            getBtn,
            order.Status == MissionStatus.Receivable || (order.Status == MissionStatus.InProgress && !canGo && btnText.Exists())
        );
        SetButtonInteractable(getBtn, order.Status == MissionStatus.Receivable);
        SetActive(rewardItemBtn, order.Status == MissionStatus.Receivable);
        rewards?.BlocksTouches = order.Status != MissionStatus.Receivable;
        SetButtonListener(btn, OnClick);
        SetButtonListener(getBtn, OnClick_OnlyGet);
        SetButtonListener(rewardItemBtn, OnClick_OnlyGet);
    }
}
