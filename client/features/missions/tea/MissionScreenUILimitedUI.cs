namespace KITRA.SceneMission;

using KITRA.App;
using KITRA.Common;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using Button = Engine.Button;

/// <summary>The tea break: AP, once in each of the day's windows.</summary>
public sealed class MissionScreenUILimitedUI : UIBase
{
    const string LogoCode = "600000";

    public required RawPicture logoIcon;
    public required Text infoText,
        numText,
        getBtnText,
        textVipSentence;
    public required TeaTimeRow timePrefab;
    public required Button getBtn,
        itemBtn,
        buttonVip;
    public required Node btn_disable,
        goVipMark,
        steam,
        fullCup;
    public required ClipPlayer pourAnim;

    readonly List<TeaTimeRow> timeRows = [];
    MissionTab.TimeLimit[] timeLimit = [];
    Mission missionData = new();
    Action? reload;
    DateTime nextGetTime;
    long lastViewMinute;
    bool bInTime,
        isGet;

    public void InIt(Mission mission, Action reload, MissionTab.TimeLimit[]? timeLimits)
    {
        missionData = mission;
        this.reload = reload;
        timeLimit = timeLimits ?? [];
        while (timeRows.Count < timeLimit.Length)
            timeRows.Add(Instantiate(timePrefab, timePrefab.Node.Parent)!);
        foreach (var (index, row) in timeRows.Index())
            row.Node.Active = index < timeLimit.Length;
        MissionPictures.Show(logoIcon, MissionPictures.Logo(LogoCode));
        SetButtonListener(getBtn, Get);
        SetButtonInteractable(getBtn, timeLimit.Length > 0);
        SetButtonListener(itemBtn, OpenItemDetail);
        infoText.Value = LocalizeManager.Format("MISSION_LIMIT_INFO", $"{mission.time_limit_ap:#,0}");
        numText.Value = LocalizeManager.Format("MISSION_REWARD_ITEM_NUM", $"{mission.time_limit_ap:#,0}");
        ShowVip();
        TimeCheck();
    }

    public void Get()
    {
        if (!NetworkManager.ExistQueue<InfoReceiveMissionTimeLimit>())
            GetProc();
    }

    public static void OpenItemDetail() => ModalManager.OpenItemDetail(ItemDataManager.GetAp());

    protected override void OnFrame()
    {
        if (GameTimer.Now.Ticks / TimeSpan.TicksPerMinute != lastViewMinute)
            TimeCheck();
    }

    void ShowVip()
    {
        var isReleased =
            ModalManager.ShowsVip
            && ServerSettingManager.GetDateTime(ServerSettingType.Vip2Release, out var release)
            && release <= GameTimer.Now;
        textVipSentence.Node.Active = isReleased;
        goVipMark.Active = isReleased && UserManager.IsVipUser();
        buttonVip.Node.Active = isReleased && !UserManager.IsVipUser();
        SetButtonListener(buttonVip, () => SceneMission.Instance?.OpenVipModal());
    }

    void TimeCheck()
    {
        var now = GameTimer.Now;
        var current = TeaWindows.IndexAt(timeLimit, now);
        lastViewMinute = now.Ticks / TimeSpan.TicksPerMinute;
        bInTime = current >= 0;
        isGet = bInTime && TeaWindows.IsClaimed(timeLimit[current], TeaWindows.LastClaim(missionData), now);
        if (isGet)
            nextGetTime = timeLimit[(current + 1) % timeLimit.Length].StartTime;
        var isWaiting = bInTime && !isGet;
        foreach (var (index, window) in timeLimit.Index())
            timeRows[index].Show(window, index == current);
        btn_disable.Active = !isWaiting;
        steam.Active = bInTime;
        fullCup.Active = isGet;
        getBtnText.Value = LocalizeManager.Get(
            !bInTime ? "MISSION_LIMIT_TIME_OUT_REWARD_BTN" : "MISSION_LIMIT_GET_END_REWARD_BTN"
        );
        missionData.time_limit_able = isWaiting ? 1 : 0;
        reload?.Invoke();
    }

    void GetProc()
    {
        TimeCheck();
        SePlayer.PlaySE(SeId.DecideSmall, false);
        if (!bInTime)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("MISSION_LIMIT_OUT_PERIOD"));
        else if (isGet)
            ToastCommonManager.SetToastCommon(LocalizeManager.Format("MISSION_LIMIT_ALREADY_GET", TimeText.Clock(nextGetTime)));
        else
            ToastCommonManager.StartCoroutineByInstance(Claim(missionData));
    }

    /// <summary>Pours only when the server has given the AP; its answer also raises the counter.</summary>
    IEnumerator Claim(Mission record)
    {
        var api = MissionApiManager.InfoReceiveMissionTimeLimit();
        yield return Wait.Until(() => api.IsFinished);
        if (api.Status != Status.Success)
            yield break;
        var result = api.response_data.mission_time_limit_result;
        if (result.is_ok == 1)
        {
            record.TimeLimitLastTime = GameTimer.Now;
            ResponseCache.InfoGetMissionList?.mission.TimeLimitLastTime = GameTimer.Now;
        }
        if (!this.Exists())
            yield break;
        if (result.is_ok == 1 && Node.ActiveInTree && ItemDataManager.GetAp() is { } ap)
            RewardFlight.Send(ap.ItemId, record.time_limit_ap, itemBtn.Node);
        TimeCheck();
        if (result.is_ok != 1)
            ToastCommonManager.SetToastCommon(
                bInTime
                    ? LocalizeManager.Format("MISSION_LIMIT_ALREADY_GET", TimeText.Clock(result.NextDatetime))
                    : LocalizeManager.Get("MISSION_LIMIT_OUT_PERIOD")
            );
        else if (Node.ActiveInTree)
            pourAnim.Play("Pour");
    }
}

/// <summary>One window of the day, lit while it is open.</summary>
public sealed class TeaTimeRow : UIBase
{
    public required Text timeText;
    public required Node lit;

    public void Show(MissionTab.TimeLimit window, bool isOpen)
    {
        timeText.Value = LocalizeManager.Format(
            "MISSION_LIMIT_TIME",
            TimeText.Clock(window.StartTime),
            TimeText.Clock(window.EndTime)
        );
        lit.Active = isOpen;
    }
}
