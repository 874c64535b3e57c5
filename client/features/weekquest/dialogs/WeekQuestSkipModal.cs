namespace KITRA.SceneWeekQuest;

using KITRA.Common;
using KITRA.Modal;
using Button = Engine.Button;
using WeekQuest = KITRA.Network.Response.WeekQuestMap.Week.Location.WeekQuest;

/// <summary>Chooses how often a cleared order is skipped: for week AP, and unless the player is VIP for gems too.</summary>
public sealed class WeekQuestSkipModal : AmountDialog
{
    public required Text textExplanation,
        textNeedApNum,
        textNeedVizidAraraNum;
    public required Node notVipObj;
    public required Button buttonToVipShop;

    bool isVip;
    int needSkipAp;

    /// <summary>Gets the number of skips.</summary>
    public Action<int>? OnSkipPlay { get; set; }
    public Action? OpenModalVip { get; set; }

    static int NeedSkipPoint => ServerSettingManager.Get(ServerSettingType.WeekQuestSkipCost)?.value ?? 1;
    bool IsTooDear => !isVip && ItemDataManager.RurerEdevTotalCount < NeedSkipPoint * Amount;

    public void Open(WeekQuest order)
    {
        isVip = UserManager.IsVipUser();
        needSkipAp = order.cost_week_ap;
        textExplanation.Value = LocalizeManager.Get(
            isVip ? "WEEKQUEST_SKIPMODAL_VIP_EXPLANATION"
            : KITRA.Modal.ModalManager.ShowsVip ? "WEEKQUEST_SKIPMODAL_NOT_VIP_EXPLANATION"
            : "WEEKQUEST_SKIPMODAL_EXPLANATION"
        );
        notVipObj.Active = !isVip;
        buttonToVipShop.Node.Active = !isVip && KITRA.Modal.ModalManager.ShowsVip;
        Bind(buttonToVipShop, () => OpenModalVip?.Invoke());
        Settings();
    }

    /// <summary>Works the limit out anew, as after week AP or gems were bought.</summary>
    public void Settings()
    {
        static int Times(int owned, int cost) => cost == 0 ? 0 : owned / cost;
        MaxAmount = Times(WeekQuestMapDataManager.Data?.week_ap ?? 0, needSkipAp);
        if (!isVip)
            MaxAmount = Math.Min(MaxAmount, Times(ItemDataManager.RurerEdevTotalCount, NeedSkipPoint));
        ShowAmount();
    }

    protected override void ShowPrices()
    {
        textNeedApNum.Value = $"{needSkipAp * Amount:#,0}";
        textNeedVizidAraraNum.Value = Price(NeedSkipPoint * Amount, IsTooDear);
    }

    protected override void OnTapPlay()
    {
        if (IsTooDear)
        {
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("WEEKQUEST_SKIPMODAL_VIZIDARARA_SHORTAGE"));
            return;
        }
        SePlayer.PlaySE(SeId.WeekQuest_GameStart, false);
        OnSkipPlay?.Invoke(Amount);
    }
}
