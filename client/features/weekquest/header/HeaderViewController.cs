namespace KITRA.SceneWeekQuest.Header;

using KITRA.Common.Header;
using KITRA.SceneHome.App;

/// <summary>The header of the weekly quest: the usual one with gems, and the week AP beside them.</summary>
public sealed class HeaderViewController : UIBase
{
    public required HeaderCommon headerCommon;
    public required TitleBase title;
    public required WeekAp weekAp;

    /// <summary>Parent of the dialogs; while one is open, title and way back are hidden.</summary>
    public required Node dialogRoot;

    bool isMap = true;

    public Action? OnHome { get; set; }
    public Action? OnPrevApp { get; set; }
    public Action? OnRecoverAp { get; set; }

    public void Init()
    {
        weekAp.Init(WeekQuestMapDataManager.Data?.week_ap ?? 0);
        weekAp.SetBuyListener(() => OnRecoverAp?.Invoke(), false);
        headerCommon.SetHomeButton(() => OnHome?.Invoke(), true, false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.UpdateHeaderInfo();
        title.SetTitle(LocalizeManager.Get("HOME_APP_WEEKQUEST"));
        title.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneDailyQuest), GoBack, true);
    }

    public void UpdateWeekAp() => weekAp.UpdateHaveNum(WeekQuestMapDataManager.Data?.week_ap ?? 0);

    public void SetResult() => SetMode(false);

    public void SetMap() => SetMode(true);

    protected override void OnLateFrame()
    {
        var isDialogOpen = dialogRoot.Children.Count > 0;
        title.SetBackAppVisible(isMap && !isDialogOpen);
        SetActive(title.TextTitle, !isDialogOpen);
    }

    void SetMode(bool map)
    {
        isMap = map;
        headerCommon.SetHomeVisible(map);
    }

    void GoBack() => OnPrevApp?.Invoke();
}

/// <summary>The counter of week AP; a badge hangs on it while restoring is cheaper.</summary>
public sealed class WeekAp : CurrencyBase
{
    public required Button buttonSale;
    public required Text textSaleTime;

    int oldNum;
    Routine? coNumProc;

    public void Init(int num)
    {
        coNumProc?.Stop();
        oldNum = num;
        SetHaveNum(num);
        // There is nothing to buy for a full counter.
        SetButtonVisible(num < WeekQuestMapDataManager.Data?.max_week_ap);
    }

    public void UpdateHaveNum(int num)
    {
        var from = oldNum;
        Init(num);
        if (from != num && Node.ActiveInTree)
            coNumProc = StartRoutine(NumUpProc(from, num, CountSeconds, 0));
    }

    public override void SetHaveNum(int haveCount) =>
        textNumHave.Value =
            $"{haveCount:#,0}<size=18><color=mist>/{WeekQuestMapDataManager.Data?.max_week_ap ?? 0:#,0}</color></size>";

    public override void SetBuyListener(Action? action, bool isOneShot)
    {
        base.SetBuyListener(action, isOneShot);
        SetButtonListener(buttonSale, action, isOneShot);
    }

    protected override void OnEnable()
    {
        // Hiding the counter stopped a running count halfway.
        SetHaveNum(oldNum);
        StartRoutine(UpdateCampaign());
    }

    IEnumerator UpdateCampaign()
    {
        StartRoutine(WeekPeriod.ApCampaign.Follow(isOn => buttonSale.Node.Active = isOn));
        return WeekPeriod.ApCampaign.CountDown(textSaleTime, "WEEKQUEST_CAMPAIGN_DAYS", "WEEKQUEST_CAMPAIGN_TIMES");
    }
}
