namespace KITRA.SceneRevaziZivaz;

using KITRA.App;
using KITRA.Common;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI.Event;
using Cabinet = KITRA.Network.Response.BoxGacha.List;

/// <summary>The panel of one past event: its dates and figures, its rules and rewards, and the way to open it again.</summary>
public sealed partial class RevaziZivazTabWidUI : UIBase
{
    public required ClipPlayer viewAnim;
    public required EventPoster poster;
    public required RawPicture logo;
    public required Text eventNameText;
    public required Text holdingPeriodText;
    public required Text reproducePeriodText;
    public required Text eventFreeRimitText;
    public required Text playNumText;
    public required Text breakthroughRateText;
    public required Node goRewardLayout;
    public required Text getRateText;
    public required Node goBoxGachaLayout;
    public required Text textExecutionNum;
    public required RevaziZivazCatAnimUI catAnimation;

    RevaziZivazUI list = null!;
    RevivalDetail? detail;
    RerunState shownState;
    SecondTicker ticker;
    Routine? load;

    public Rerun? Shown { get; private set; }
    public bool IsLoading => load is { IsRunning: true };
    public bool HasFigures => detail != null;

    public void Init(RevaziZivazUI owner)
    {
        list = owner;
        SetButtonActions();
    }

    public void SetEvent(Rerun rerun, string clip)
    {
        var master = rerun.Master;
        StopAllRoutines();
        Shown = rerun;
        detail = null;
        Node.Active = true;
        Node.Need<Group>().BlocksTouches = true;
        viewAnim.Stop();
        viewAnim.Play(clip);
        poster.Show(master);
        EventPictures.Logo(master, logo);
        eventNameText.Value = master.long_title != "" ? master.long_title : master.title;
        holdingPeriodText.Value = LocalizeManager.Format(
            "LONELY_VAROZ_HOLDING_PERIOD",
            TimeText.Day(master.Start),
            TimeText.Day(master.End)
        );
        goBoxGachaLayout.Active = master.type == (int)EventType.BoxGacha;
        goRewardLayout.Active = !goBoxGachaLayout.Active;
        foreach (var figure in new[] { reproducePeriodText, playNumText, breakthroughRateText, getRateText, textExecutionNum })
            SetText(figure, "");
        ShowState();
        SetEventLoadData();
    }

    public void SlideOut(string clip)
    {
        if (IsActive)
            StartRoutine(Leave(clip));
    }

    public void SetEventLoadData()
    {
        if (Shown == null || !IsActive)
            return;
        load?.Stop();
        load = StartRoutine(RevaziZivazApiManager.RevivaDetail(Shown.Id, Fill));
    }

    protected override void OnFrame()
    {
        if (Shown != null && ticker.Tick())
            ShowState();
    }

    IEnumerator Leave(string clip)
    {
        load?.Stop();
        TapStop();
        yield return viewAnim.PlayThrough(clip);
        Node.Active = false;
    }

    /// <summary>A panel that slides out takes no more taps: its buttons would act on the event that has just been left.</summary>
    void TapStop() => Node.Need<Group>().BlocksTouches = false;

    void ShowState()
    {
        shownState = Shown!.State;
        eventFreeRimitText.Node.Active = shownState == RerunState.Free;
        if (shownState == RerunState.Free)
        {
            catAnimation.SetFreeMark();
            FreeCloseCount();
        }
        else
            catAnimation.SetMark(isStop: shownState != RerunState.Running);
        ShowButtons();
    }

    void FreeCloseCount() =>
        eventFreeRimitText.Value = TimeText.Left(
            Shown!.Entry.FreeCloseDatetime - GameTimer.Now,
            "LONELY_VAROZ_ICON_FREE_DAYS",
            "LONELY_VAROZ_ICON_FREE_TIME"
        );

    void Fill(RevivalDetail answer)
    {
        detail = answer;
        var cleared = answer.quest_progress_max == 0 ? 0 : answer.quest_progress_count * 100 / answer.quest_progress_max;
        reproducePeriodText.Value = Shown!.WasOpened
            ? LocalizeManager.Format(
                "LONELY_VAROZ_REPRODUCE_PERIOD",
                TimeText.DayAndTime(answer.StartDatetime),
                TimeText.DayAndTime(answer.CloseDatetime)
            )
            : LocalizeManager.FormatPlural("LONELY_VAROZ_REPRODUCE_DAY", answer.revival_days);
        playNumText.Value = LocalizeManager.FormatPlural("LONELY_VAROZ_PLAY_NUM", answer.revival_count);
        breakthroughRateText.Value = LocalizeManager.Format("LONELY_VAROZ_BREAKTHROUGH_RATE", cleared);
        getRateText.Value = LocalizeManager.Format(
            "LONELY_VAROZ_GET_REWARD",
            answer.reward_progress_page,
            answer.reward_progress_count,
            answer.reward_progress_max
        );
        SetBoxGachaNum(BoxGachaDataManager.Get(Shown.Id)?.Data?.list ?? []);
        ShowState();
    }

    /// <summary>Counts the drawers behind the player, emptied or left early. A last one that fills up again never is.</summary>
    void SetBoxGachaNum(Cabinet[] cabinets)
    {
        var done = 0;
        var total = 0;
        foreach (var cabinet in cabinets.Where(cabinet => cabinet.box.Length > 0))
        {
            var count = cabinet.box.Length - (cabinet.Master is { IsLoop: false } ? 0 : 1);
            var current = cabinet.GetCurrentBox() ?? cabinet.box[0];
            var passed = Array.IndexOf(cabinet.box, current) + (cabinet.GetBoxRemainingNum(current.box_id) == 0 ? 1 : 0);
            total += count;
            done += Math.Min(count, passed);
        }
        var key = done >= total ? "LONELY_VAROZ_BOXGACHA_COMPLETE" : "LONELY_VAROZ_BOXGACHA_EXECUTION_NUM";
        textExecutionNum.Value = LocalizeManager.Format(key, done, total);
    }
}
