namespace KITRA.Gacha.UI;

using KITRA.App;
using KITRA.Common;
using Cost = KITRA.Network.Response.MasterGacha.List.Mode.Cost;

/// <summary>Opens one letter or ten. It shows its prices, and on ribbons above what it promises.</summary>
public sealed class GachaButton : UIBase
{
    const int GemItem = 1,
        TokenItem = 3;

    /// <summary>How far above the middle the caption stands while prices are below it.</summary>
    const float LiftOverPrices = 16;

    /// <summary>More prices than these shrink, to leave the button's ornaments free.</summary>
    const int RoomyPrices = 3;
    const float PricesScale = .84f;

    public required Button buttonOpen;
    public List<CostInfo> costInfos = [];
    public required Node prices,
        offObj,
        goVipMark,
        promise;
    public required Text textFirstFreeInfo,
        textLotInfo,
        textTimeInfo,
        countno_Text,
        textUrConfirm;
    public required Text letterCount;
    public required Node textUrConfirmText02;

    Action? onClick;
    DateTime? endTime;
    long shownSeconds;

    public Node RectTransTutorialUnmask => buttonOpen.Node;

    public void Init(DrawOffer offer, GachaType gachaType, Action onClick)
    {
        this.onClick = onClick;
        ResetButtonListener();
        var free = offer.Free?.State;
        Cost[] costs =
            free != null
                ? [new Cost { item_id = free.IsRepeatFree && gachaType == GachaType.NomalFree ? TokenItem : GemItem }]
                :
                [
                    .. offer
                        .PaidModes.OrderBy(x => x.GachaModeFilterType)
                        .ThenBy(x => DrawOffer.PaidIn(x) != ItemType.RurerEdev)
                        .SelectMany(x => x.cost.Take(1)),
                ];
        foreach (var (i, slot) in costInfos.Index())
            slot.Init(costs.ElementAtOrDefault(i), free != null);
        prices.Active = costs.Length > 0;
        prices.Scale = new(costs.Length > RoomyPrices ? PricesScale : 1);
        letterCount.Node.Shift = costs.Length > 0 ? default : new(0, -LiftOverPrices);

        ShowRibbon(textFirstFreeInfo, free is { IsFirstFree: true } ? LocalizeManager.Get("GACHA_TOP_FIRSTFREE") : null);
        ShowRibbon(
            countno_Text,
            offer.CountFreeClose == null ? null
                : offer.CountFreeLeft < 1 ? LocalizeManager.Get("GACHA_COUNTGACHA_COMPLETE")
                : LocalizeManager.Format("GACHA_COUNTGACHA_REMAINING_COUNT", offer.CountFreeLeft)
        );
        ShowPromise(textLotInfo, null);
        SetUrConfirm(0, false);
        SetEndTime(offer.FreeAgain);
    }

    /// <summary>Binds the action again: the button takes one tap only, so that a double tap draws once.</summary>
    public void ResetButtonListener() => SetButtonListener(buttonOpen, onClick, true);

    /// <summary>Counts down to the next free draw; null hides the countdown.</summary>
    void SetEndTime(DateTime? time)
    {
        endTime = time;
        shownSeconds = -1;
        ShowRibbon(textTimeInfo, null);
        goVipMark.Active =
            UserManager.IsVipUser()
            && ServerSettingManager.GetDateTime(ServerSettingType.Vip2Release, out var release)
            && GameTimer.Now >= release;
    }

    /// <summary>Of a board's two buttons one is gold.</summary>
    public void SetPrimary(bool isPrimary) => buttonOpen.Node.Get<KITRA.Modal.Button>()!.SetPrimary(isPrimary);

    public void SetExecuteMark(bool enabled) => offObj.Active = !enabled;

    public void SetMultipleFilterType(MultipulFilterType promise)
    {
        var key = promise switch
        {
            MultipulFilterType.SR => "GACHA_TOP_LOT_SR_GUARANTEED",
            MultipulFilterType.SSR or MultipulFilterType.Specify => "GACHA_TOP_LOT_SSR_GUARANTEED",
            MultipulFilterType.UR => "GACHA_TOP_LOT_UR_GUARANTEED",
            _ => null,
        };
        ShowPromise(textLotInfo, key == null ? null : LocalizeManager.Get(key));
    }

    /// <summary>nextSpecifyCount: which ten-draw from now brings the top card, the coming one being 1.</summary>
    public void SetUrConfirm(int nextSpecifyCount, bool isURPlus)
    {
        var text = nextSpecifyCount switch
        {
            < 1 => null,
            1 => LocalizeManager.Get("GACHA_CHARAGACHA_URCONFIRM_ONESHEET"),
            _ => LocalizeManager.Format("GACHA_CHARAGACHA_URCONFIRM_N", nextSpecifyCount - 1),
        };
        ShowPromise(textUrConfirm, isURPlus ? text?.Replace("UR", "UR+") : text);
        textUrConfirmText02.Active = nextSpecifyCount > 1;
        if (nextSpecifyCount > 0)
            ShowPromise(textLotInfo, null);
    }

    protected override void OnFrame()
    {
        if (endTime is not { } end)
            return;
        var seconds = (long)Math.Max(0, Math.Ceiling((end - GameTimer.Now).TotalSeconds));
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        ShowRibbon(textTimeInfo, LocalizeManager.Format("GACHA_ENDTIME_INFO", seconds / 3600, seconds / 60 % 60, seconds % 60));
    }

    static void ShowRibbon(Text label, string? text)
    {
        SetActive(label.Node.Parent, text != null);
        SetText(label, text);
    }

    /// <summary>All that ten letters promise stands on one ribbon.</summary>
    void ShowPromise(Text line, string? text)
    {
        line.Node.Active = text != null;
        SetText(line, text);
        promise.Active = textUrConfirm.Node.Active || textLotInfo.Node.Active;
    }
}

/// <summary>One price on a button.</summary>
public sealed class CostInfo : UIBase
{
    public required Text numText;
    public required RawPicture iconImage;

    public void Init(Cost? cost, bool isFree)
    {
        Node.Active = cost != null;
        if (cost == null || ResponseCache.GetMasterItem(cost.item_id) is not { } item)
            return;
        numText.Value = isFree ? LocalizeManager.Get("GACHA_TOP_FREE") : $"{cost.need_count:#,0}";
        PictureRequest.Load(item.ItemHeaderIconPath, iconImage);
    }
}
