namespace KITRA.Gacha;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Header;
using KITRA.Gacha.Animation;
using KITRA.Gacha.Loader;
using KITRA.Gacha.UI;
using KITRA.Network.Api;
using KITRA.SceneGacha;
using AppealCard = KITRA.Network.Response.AppealCard;
using Button = KITRA.Modal.Button;
using MasterMode = KITRA.Network.Response.MasterGacha.List.Mode;

/// <summary>The page of one board: its banners, dates, bonus and the buttons that open letters.</summary>
public sealed partial class GachaViewController : UIBase
{
    public required BookAnimation bookAnim;
    public required BonusRoot bonusRoot;
    public required Button buttonCardList,
        buttonPickup,
        buttonCharaGacha;
    public required GachaButton singleButton,
        tenButton;

    /// <summary>Replaces the single button on a board without a ten-draw, in the primary colour.</summary>
    public required GachaButton loneButton;
    public required Node periodObj,
        countFreeObj;
    public required Node lessonPlace;
    public required Text textPeriod,
        textCountFreeCount,
        textCountFreePeriod;
    public required Picture reproduceMark;

    [Runtime]
    public Action<AppealCard, bool>? OnPickup;

    [Runtime]
    public Action<GachaDataManager.GachaData, bool>? OnCharaGachaModal;

    GachaDataManager.GachaData? gachaData;
    DrawOffer single = null!,
        ten = null!;
    Routine? coCheckFreeRecovery;
    Color periodColor;

    public GachaHeaderViewController Header { get; set; } = null!;

    /// <summary>This board is shown and no draw has been asked for.</summary>
    public bool IsWaitingOn(GachaDataManager.GachaData board) => gachaData == board && !isBusy;

    protected override void OnCreate()
    {
        periodColor = textPeriod.Color;
        BindBannerControls();
        buttonCardList.SetButtonListener(OnClick_RewardList);
        buttonPickup.SetButtonListener(() => OnPickup?.Invoke(gachaData!.Data!.appeal_card, gachaData.Data.IsRevival), false);
        buttonCharaGacha.SetButtonListener(() => OnCharaGachaModal?.Invoke(gachaData!, false), false);
    }

    public void Init(GachaDataManager.GachaData? data)
    {
        if (data is not { Data: { } state, MasterData: { } master })
            return;
        if (data != gachaData)
            InitBanners(data);
        gachaData = data;
        if (state.IsNew)
        {
            state.is_new = 0;
            new GachaView { post_data = { gacha_id = data.GachaId } }.Send(QueueType.Less);
        }
        single = new DrawOffer(data, GachaModeType.Single);
        ten = new DrawOffer(data, GachaModeType.TenCount);
        ShowDrawButtons();
        UpdateView();
        ShowCountFree();
        SetHeaderTicket([.. single.Modes, .. ten.Modes]);
        bonusRoot.Init(data);
        UpdateReproduceMark();
        StartCheckFreeRecovery();
        buttonPickup.Node.Active = state.appeal_card.CardCount > 0;

        var isSpecify = master.multipul_filter_type == (int)MultipulFilterType.Specify;
        buttonCharaGacha.Node.Active = isSpecify;
        if (!isSpecify || state.IsViewSpecify)
            return;
        state.is_view_specify = 1;
        new GachaViewSpecify { post_data = { gacha_id = data.GachaId } }.Send(QueueType.Less);
        OnCharaGachaModal?.Invoke(data, true);
    }

    /// <summary>Shows when the board closes, and which letters the player can have.</summary>
    public void UpdateView()
    {
        if (gachaData?.Data is not { } state)
            return;
        periodObj.Active = state.end != "" && !state.IsEnd && !gachaData.MasterData!.Is(GachaType.Tutorial);
        textPeriod.Value = LocalizeManager.Format("GACHA_TOP_CLOSETIME", TimeText.DayAndTime(state.End));
        textPeriod.Color = Color.TryParse(state.text_period_color, out var color) ? color : periodColor;
        LightNext();
    }

    void UpdateReproduceMark() =>
        CardMarks.Show(reproduceMark, gachaData!.Data!.IsRevival ? GachaLoader.GetReproduceMarkImage() : null);

    void ShowDrawButtons()
    {
        var master = gachaData!.MasterData!;
        var hasTen = ten.IsShown || GachaTop.IsPrologue;
        tenButton.Node.Active = hasTen;
        singleButton.Node.Active = hasTen && single.IsShown;
        loneButton.Node.Active = !hasTen;
        Show(hasTen ? singleButton : loneButton, single, OnClick_Single);
        Show(tenButton, ten, OnClick_Ten);
        tenButton.SetMultipleFilterType((MultipulFilterType)master.multipul_filter_type);
        if (ten.IsValid && master.multipul_filter_type == (int)MultipulFilterType.Specify)
            tenButton.SetUrConfirm(ten.NextSpecifyCount, master.lot.Any(lot => CardFace.Find(lot.card_id).IsURPlus));

        void Show(GachaButton button, DrawOffer offer, Action onClick)
        {
            button.Init(offer, (GachaType)master.gacha_type, onClick);
            button.SetExecuteMark(GachaTop.IsPrologue || CanDraw(offer));
        }
    }

    /// <summary>Gold lies on the letters that come first, if they can be had.</summary>
    void LightNext()
    {
        var isSingleNext = single.ComesBefore(ten);
        singleButton.SetPrimary(isSingleNext && single.CanBeHad);
        tenButton.SetPrimary(!isSingleNext && (ten.CanBeHad || GachaTop.IsPrologue));
        loneButton.SetPrimary(single.CanBeHad);
    }

    /// <summary>Hidden once all are opened: a re-run, which brings no new ones, would seem to promise them again.</summary>
    void ShowCountFree()
    {
        var close = new[] { single.CountFreeClose, ten.CountFreeClose }.Max();
        countFreeObj.Active = single.CountFreeLeft + ten.CountFreeLeft > 0;
        textCountFreeCount.Value = LocalizeManager.Format(
            "GACHA_COUNTGACHA_COUNT",
            Math.Max(single.CountFreeTotal, ten.CountFreeTotal)
        );
        if (close is { } end)
            textCountFreePeriod.Value = TimeText.Fill("GACHA_COUNTGACHA_REMAINING_TIME", end);
    }

    /// <summary>Shows the counters of all that these ways to draw cost. Gems always show.</summary>
    void SetHeaderTicket(MasterMode[] modes)
    {
        Header.ShowTickets([.. modes.SelectMany(mode => mode.cost).Select(cost => cost.item_id)]);
        Header.SetCurrencyVisible(CurrencyType.Billing, true);
        Header.SetCurrencyVisible(CurrencyType.Virtual, modes.Any(mode => mode.IsVirtual));
    }

    void StartCheckFreeRecovery()
    {
        StopCheckFreeRecovery();
        if (new[] { single.FreeAgain, ten.FreeAgain }.Min() is { } freeAgain)
            coCheckFreeRecovery = GachaCoroutineManager.StartCoroutineByInstance(CheckFreeRecovery(freeAgain));
    }

    void StopCheckFreeRecovery() => coCheckFreeRecovery?.Stop();

    /// <summary>Rebuilds the menu too, because the board's tab gets its free badge back.</summary>
    IEnumerator CheckFreeRecovery(DateTime freeAgain)
    {
        yield return null;
        yield return Wait.Until(() => GameTimer.Now >= freeAgain && !SceneGacha.IsDirectioning && !bookAnim.IsPlaying);
        coCheckFreeRecovery = null;
        GachaTop.Call_GachaViewReset?.Invoke(gachaData!.GachaId);
    }

    void OnClick_RewardList() => GachaCoroutineManager.StartCoroutineByInstance(RewardListProc());

    IEnumerator RewardListProc()
    {
        var dialog = Modal.Manager.GetCardListModal(null);
        dialog.Init(gachaData, null);
        yield return Wait.While(() => dialog.Exists());
        buttonCardList.SetButtonListener(OnClick_RewardList);
    }
}
