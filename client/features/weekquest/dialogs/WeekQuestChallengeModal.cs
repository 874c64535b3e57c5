namespace KITRA.SceneWeekQuest;

using KITRA.App;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Shop;

/// <summary>Restores week AP for gems; it follows a campaign that starts or ends while it is open.</summary>
public sealed class WeekQuestChallengeModal : AmountDialog
{
    const float CampaignCheckInterval = .25f;

    public required Text textExplanation,
        textNeedVizidAraraNum,
        textCampaignNeedVizidAraraOrigin,
        textCampaignTime;
    public required Node goCampaignRoot;

    int needVizidAraraByAp;
    Routine? buying;

    public Action? OnRecover { get; set; }
    public Action? OnRefused { get; set; }
    public bool IsBuying => buying is { IsRunning: true };

    static int NormalPrice => ServerSettingManager.Get(ServerSettingType.WeekApRecoveryHc)?.value ?? 1;
    static int PriceNow =>
        WeekQuestMapDataManager.Data is { } map && map.IsApCampaign(GameTimer.Now) ? map.week_ap_recovery_cost : NormalPrice;
    static int Missing => WeekQuestMapDataManager.Data is { } map ? map.max_week_ap - map.week_ap : 0;
    static int Gems => ItemDataManager.RurerEdevTotalCount;

    public void Open()
    {
        SetButtonInteractable(buttonPlay, Missing > 0);
        // Who waits a little pays nothing.
        if (GameDay.Left < TimeSpan.FromHours(1) && ResponseCache.UserLogin is { border_time: var turn })
            textExplanation.Value = LocalizeManager.Format("WEEKQUEST_CHALLENGEMODAL_SOON", turn.border_h, turn.border_m);
    }

    // The shop hides this dialog while gems are bought there.
    protected override void OnEnable()
    {
        base.OnEnable();
        StartRoutine(CampaignProc());
        StartRoutine(Countdown());
    }

    protected override void ShowPrices()
    {
        var isTooDear = Gems < Amount * needVizidAraraByAp;
        textNeedVizidAraraNum.Value = Price(Amount * needVizidAraraByAp, isTooDear);
        textCampaignNeedVizidAraraOrigin.Value = Price(Amount * NormalPrice, isTooDear);
    }

    protected override void OnTapPlay()
    {
        if (!IsBuying)
            buying = StartRoutine(_OnPlay());
    }

    /// <summary>Also notices gems that were bought from the header meanwhile.</summary>
    IEnumerator CampaignProc()
    {
        while (true)
        {
            var gems = Gems;
            var isCampaign = WeekPeriod.ApCampaign.IsOpen;
            Settings();
            VisibleCampaignObj(isCampaign);
            while (WeekPeriod.ApCampaign.IsOpen == isCampaign && Gems == gems)
                yield return Wait.UnscaledSeconds(CampaignCheckInterval);
        }
    }

    void VisibleCampaignObj(bool flag)
    {
        goCampaignRoot.Active = flag;
        textCampaignNeedVizidAraraOrigin.Node.Active = flag;
    }

    IEnumerator Countdown() =>
        WeekPeriod.ApCampaign.CountDown(
            textCampaignTime,
            "WEEKQUEST_CHALLENGEMODAL_CAMPAIGN_DAYS",
            "WEEKQUEST_CHALLENGEMODAL_CAMPAIGN_TIMES"
        );

    void Settings()
    {
        needVizidAraraByAp = PriceNow;
        MaxAmount = Math.Min(Missing, needVizidAraraByAp == 0 ? 0 : Gems / needVizidAraraByAp);
        ShowAmount();
    }

    IEnumerator _OnPlay()
    {
        var price = needVizidAraraByAp;
        var total = Amount * price;
        if (Gems < total)
        {
            var isCancelled = false;
            yield return ShopShortageController.ShortageProc(
                total - Gems,
                ItemType.RurerEdev,
                null,
                () => isCancelled = true,
                null,
                false
            );
            if (isCancelled || Gems < total)
                yield break;
        }
        // The campaign has just ended; the new price is about to be shown.
        if (PriceNow != price)
            yield break;
        var api = new WeekQuestResetCount { post_data = { quantity = Amount } };
        yield return api.SendCovered();
        if (api.Status == Status.Success)
            OnRecover?.Invoke();
        else
            OnRefused?.Invoke();
        Close();
    }
}
