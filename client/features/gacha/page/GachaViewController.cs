namespace KITRA.Gacha;

using Engine;
using KITRA.App;
using KITRA.Common.Card;
using KITRA.Data;
using KITRA.Gacha.Animation;
using KITRA.Gacha.Loader;
using KITRA.Gacha.UI;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneGacha;
using AppealCard = KITRA.Network.Response.AppealCard;
using Button = KITRA.Modal.Button;

/// <summary>The page of one board: its banners, dates, bonus and the buttons that open letters.</summary>
public sealed partial class GachaViewController : UIBase
{
    public BookAnimation bookAnim = null!;
    public GachaBanner banner = null!;
    public BonusRoot bonusRoot = null!;
    public Button buttonCardList = null!,
        buttonPickup = null!,
        buttonCharaGacha = null!;
    public GachaButton singleButton = null!,
        tenButton = null!;

    /// <summary>Takes the single button's place, lit, on a board without a ten-draw.</summary>
    public GachaButton loneButton = null!;
    public Node? periodObj,
        countFreeObj;
    public Text? textPeriod,
        textCountFreeCount,
        textCountFreePeriod;
    public Picture? reproduceMark;

    [Runtime]
    public Action<AppealCard, bool>? OnPickup;

    [Runtime]
    public Action<GachaDataManager.GachaData, bool>? OnCharaGachaModal;

    GachaDataManager.GachaData? gachaData;
    DateTime? freeAgain;
    Color periodColor;

    public GachaHeaderViewController Header { get; set; } = null!;

    /// <summary>This board is shown and no draw has been asked for.</summary>
    public bool IsWaitingOn(GachaDataManager.GachaData board) => gachaData == board && !isBusy;

    protected override void OnCreate()
    {
        periodColor = textPeriod!.Color;
        ArmCardList();
        buttonPickup.SetButtonListener(() => OnPickup?.Invoke(gachaData!.Data!.appeal_card, gachaData.Data.IsRevival), false);
        buttonCharaGacha.SetButtonListener(() => OnCharaGachaModal?.Invoke(gachaData!, false), false);
    }

    protected override void OnFrame()
    {
        if (GameTimer.Now >= freeAgain && !isBusy && !SceneGacha.IsDirectioning)
            Node.GetAbove<GachaTop>()!.Init(gachaData!.GachaId);
    }

    public void Init(GachaDataManager.GachaData? data)
    {
        if (data is not { Data: { } state, MasterData: { } master })
            return;
        if (data != gachaData)
            banner.Init(data);
        gachaData = data;
        if (state.IsNew)
        {
            state.is_new = 0;
            new GachaView { post_data = { gacha_id = data.GachaId } }.Send(QueueType.Less);
        }
        UpdateView();
        ShowOffers(new DrawOffer(data, GachaModeType.Single), new DrawOffer(data, GachaModeType.TenCount));
        bonusRoot.Init(data);
        CardMarks.Show(reproduceMark, state.IsRevival ? GachaLoader.GetReproduceMarkImage() : null);
        SetActive(buttonPickup, state.appeal_card.CardCount > 0);

        var isSpecify = master.multipul_filter_type == (int)MultipulFilterType.Specify;
        SetActive(buttonCharaGacha, isSpecify);
        if (!isSpecify || state.IsViewSpecify)
            return;
        state.is_view_specify = 1;
        new GachaViewSpecify { post_data = { gacha_id = data.GachaId } }.Send(QueueType.Less);
        OnCharaGachaModal?.Invoke(data, true);
    }

    /// <summary>Shows when the board closes.</summary>
    public void UpdateView()
    {
        if (gachaData?.Data is not { } state)
            return;
        SetActive(periodObj, state.end != "" && !state.IsEnd && !gachaData.MasterData!.Is(GachaType.Tutorial));
        SetText(
            textPeriod,
            string.Format(LocalizeManager.Get("GACHA_TOP_CLOSETIME"), $"{state.End.ToLocalTime():yyyy-MM-dd HH:mm}")
        );
        SetColor(textPeriod, Color.TryParse(state.text_period_color, out var color) ? color : periodColor);
    }

    void ShowOffers(DrawOffer single, DrawOffer ten)
    {
        var master = gachaData!.MasterData!;
        var hasTen = ten.IsShown || GachaTop.IsPrologue;
        SetActive(tenButton, hasTen);
        SetActive(singleButton, hasTen && (single.IsShown || GachaTop.IsPrologue));
        SetActive(loneButton, !hasTen);
        Show(hasTen ? singleButton : loneButton, single);
        Show(tenButton, ten);
        tenButton.SetMultipleFilterType((MultipulFilterType)master.multipul_filter_type);
        if (ten.IsValid && master.multipul_filter_type == (int)MultipulFilterType.Specify)
            tenButton.SetUrConfirm(ten.NextSpecifyCount, master.lot.Any(lot => CardFace.Find(lot.card_id).IsURPlus));
        Header.ShowCounters(single.Modes.Concat(ten.Modes));
        freeAgain = new[] { single.FreeAgain, ten.FreeAgain }.Min();

        var close = new[] { single.CountFreeClose, ten.CountFreeClose }.Max()?.ToLocalTime();
        SetActive(countFreeObj, close != null);
        SetText(
            textCountFreeCount,
            string.Format(LocalizeManager.Get("GACHA_COUNTGACHA_COUNT"), Math.Max(single.CountFreeTotal, ten.CountFreeTotal))
        );
        if (close is { } end)
            SetText(
                textCountFreePeriod,
                string.Format(
                    LocalizeManager.Get("GACHA_COUNTGACHA_REMAINING_TIME"),
                    end.Year,
                    end.Month,
                    end.Day,
                    end.Hour,
                    end.Minute,
                    end.Second
                )
            );

        void Show(GachaButton button, DrawOffer offer)
        {
            button.Init(offer, (GachaType)master.gacha_type, () => OnClick_Draw(offer));
            button.SetExecuteMark(GachaTop.IsPrologue || CanDraw(offer));
        }
    }

    void ArmCardList() =>
        buttonCardList.SetButtonListener(() => Modal.Manager.GetCardListModal(null).Init(gachaData, ArmCardList));
}
