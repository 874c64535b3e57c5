/*
 * Draws the ticket that sells or shows the VIP subscription, in three forms: monthly, free trial
 * and plan dialog. Each form's Init method fills its texts from the lineup, the store product and
 * UserManager, then ends in SetSide, which picks the visible side, binds the join button and plays
 * the turning animation. The base class holds the shared date and price texts, which come back
 * empty when there is nothing to show. Only wasInUse carries over from one drawing to the next.
 */
namespace KITRA.Shop.Vip;

using KITRA.Util.Purchasing;
using DialogButton = KITRA.Modal.Button;

/// <summary>The VIP ticket. One side sells the plan; the other shows that it runs, and until when.</summary>
public abstract class VipTicketUI : UIBase
{
    public required DialogButton buttonJoin;

    /// <summary>Leads to the store's subscriptions, while the plan runs.</summary>
    public DialogButton? buttonCancel;
    public required Text textTitle,
        textOn,
        textDate;
    public Text? textCancel;
    public required Node onObj,
        offObj;

    /// <summary>Turns the ticket over when the player has joined.</summary>
    public required ClipPlayer animObj;
    /// <summary>
    /// Null until the first SetSide, so that a ticket first drawn for a running plan isn't
    /// animated.
    /// </summary>
    bool? wasInUse;

    public void SetCancelAction(Action action)
    {
        // A plan that is already cancelled has nothing left to cancel, so the button is hidden.
        SetActive(buttonCancel, !UserManager.IsSubscriptionStateCancel());
        buttonCancel?.Init(LocalizeManager.Get("SHOP_VIP_CANCEL_BUTTON"), action);
    }

    protected void SetSide(bool bInUse, bool bIsPurchase, Action? onClick, bool isOneShot = true)
    {
        onObj.Active = bInUse;
        offObj.Active = !bInUse;
        buttonJoin.SetButtonListener(onClick, isOneShot);
        SetButtonInteractable(buttonJoin.button, bIsPurchase);
        // Plays only on false to true. The sequence null, true is the first drawing and true, true
        // a plain refresh; neither turns the ticket.
        if (wasInUse == false && bInUse)
            animObj.Play();
        wasInUse = bInUse;
    }

    /// <summary>The day on which a running plan renews or ends, on the device's calendar.</summary>
    protected static DateTime? Expiry(bool isRunning) =>
        isRunning && UserManager.IsVipUser() && UserManager.TryGetVipExpiresDateTime(out var expiry)
            ? expiry.ToLocalTime()
            : null;

    /// <summary>When a running monthly plan renews or, cancelled, ends.</summary>
    protected static string RenewalText(bool isRunning)
    {
        // No date comes back unless the plan runs, the player is VIP and an expiry is known.
        if (Expiry(isRunning) is not { } date)
            return "";
        var caption = UserManager.IsSubscriptionStateCancel() ? "SHOP_VIP_MONTHLYCOURSE_END" : "SHOP_VIP_MONTHLYCOURSE_UPDATE";
        return $"{LocalizeManager.Get(caption)} {DateText("SHOP_VIP_MONTHLYCOURSE_DATE", date)}";
    }

    protected static string DateText(string key, DateTime date, string plan = "") =>
        LocalizeManager.Format(key, date.Year, date.Month, date.Day, plan);

    /// <summary>The store's price, or a share of it; empty without a product.</summary>
    protected static string PriceText(ShopDataManager.LineupData? lineupData, int parts = 1)
    {
        if (lineupData?.Data is not { } lineup || PurchaseManager.GetProduct(lineup.product_id) is not { } product)
            return "";
        var price = product.Price / parts;
        // Yen are written whole with grouped thousands, so 1200 reads 1,200 where the culture
        // groups by commas; other currencies keep the number's own form.
        return Utility.CurrencyUnit(product) + (PurchaseManager.IsYen(product) ? price.ToString("#,0") : price.ToString());
    }

    /// <summary>A plan's name; Japanese adds the word for "plan".</summary>
    protected static string PlanTitle(string key) =>
        LocalizeManager.Get(key) + (SaveData.Language == LanguageId.Japanese ? LocalizeManager.Get("SHOP_VIP_COURSE") : "");
}

/// <summary>The ticket of the monthly plan.</summary>
public sealed class VipCourseUI : VipTicketUI
{
    public required Text textPrice;

    public void InitByMonthly(ShopDataManager.LineupData? lineupData, bool bInUse, bool bIsPurchase, Action? onClick)
    {
        textTitle.Value = PlanTitle("SHOP_VIP_MONTHLYCOURSE_TITLE");
        SetText(textCancel, LocalizeManager.Get("SHOP_VIP_MONTHLYCOUSE_CANCEL"));
        textOn.Value = LocalizeManager.Get("SHOP_VIP_MONTHLYCOURSE_BATCH");
        var price = PriceText(lineupData);
        // Without a price the whole line stays blank, so the billing caption never stands alone.
        textPrice.Value =
            price == "" ? "" : $"{price}<size=22> {LocalizeManager.Get("SHOP_VIP_FREETRIAL_BILLED_MONTHLY2")}</size>";
        textDate.Value = RenewalText(bInUse);
        SetSide(bInUse, bIsPurchase, onClick);
    }
}

/// <summary>The ticket of the free trial, which buys the monthly plan.</summary>
public sealed class VipFreeTrialUI : VipTicketUI
{
    public required Text textOff,
        textFirstTime1,
        textTrial01,
        textEndInfo;

    public void InitByFreeTrial(
        ShopDataManager.LineupData? lineupData,
        bool bInFreeTrial,
        bool bInUseMonthly,
        bool bIsPurchase,
        Action? onClick
    )
    {
        var price = PriceText(lineupData);
        textTitle.Value = LocalizeManager.Get("SHOP_VIP_FREETRIAL_TITLE");
        textFirstTime1.Value = LocalizeManager.Get("SHOP_VIP_FREETRIAL_BATCH");
        textOff.Value = LocalizeManager.Format("SHOP_VIP_FREETRIAL_NON_USE", ShopDataManager.GetTrialDays());
        textOn.Value = LocalizeManager.Get("SHOP_VIP_FREETRIAL_IN_USE");
        SetText(textCancel, LocalizeManager.Get("SHOP_VIP_ENABLE_CANCEL_ANDROID"));
        textTrial01.Value = LocalizeManager.Format("SHOP_VIP_FREETRIAL_BILLED_MONTHLY", price);
        textEndInfo.Value =
            $"{LocalizeManager.Format("SHOP_VIP_FREETRIAL_END_INFO", price)}\n{LocalizeManager.Get("SHOP_VIP_FREETRIAL_CANCELANYTIME_MONTHLY")}";
        var dateKey = UserManager.IsSubscriptionStateCancel() ? "SHOP_VIP_FREETRIAL_END" : "SHOP_VIP_FREETRIAL_UPDATE";
        // The date depends on the plan running, the side of the ticket on the trial; the caller
        // passes the two flags separately and they may differ.
        textDate.Value = Expiry(bInUseMonthly) is { } date
            ? DateText(dateKey, date, LocalizeManager.Get("SHOP_VIP_FREETRIAL_UPDATE_MONTHLY"))
            : "";
        // Must come after the ticket has been activated, because OnEnable turns this text on
        // whether or not the plan is cancelled.
        textEndInfo.Node.Active = !UserManager.IsSubscriptionStateCancel();
        textFirstTime1.Node.Active = !bInFreeTrial;
        SetActive(textCancel, !bInFreeTrial);
        SetSide(bInFreeTrial, bIsPurchase, onClick);
    }

    // The terms of the trial stand in the page's notes, outside the ticket.
    protected override void OnEnable() => textEndInfo.Node.Active = true;

    protected override void OnDisable() => textEndInfo.Node.Active = false;
}

/// <summary>The ticket in the plan dialog.</summary>
public sealed class VipPlanUI : VipTicketUI
{
    /// <summary>
    /// Divides the monthly store price for the weekly one: 1200 a month is shown as 300 a week.
    /// </summary>
    const int WeeksPerMonth = 4;

    public required Text textPrice,
        textWeek;

    public void InitByMonthly(ShopDataManager.LineupData? lineupData, bool bInUse, Action onClick)
    {
        textTitle.Value = PlanTitle("SHOP_VIP_MONTHLYCOURSE_TITLE");
        textOn.Value = LocalizeManager.Get("SHOP_VIP_MONTHLYCOURSE_BATCH");
        textPrice.Value = PriceText(lineupData);
        textWeek.Value = LocalizeManager.Format("SHOP_VIP_MONTHLYCOURSE_WEEKPRICE", PriceText(lineupData, WeeksPerMonth));
        // Stricter than the monthly ticket: a plan past its expiry shows no date even while it
        // counts as running.
        textDate.Value = RenewalText(bInUse && !UserManager.IsOverVipExpiredDateTime());
        // A cancelled plan won't be billed again, so the price line is added only to one that
        // isn't cancelled and has a price.
        if (textPrice.Value != "" && !UserManager.IsSubscriptionStateCancel())
            textDate.Value += $"\n{textPrice.Value} {LocalizeManager.Get("SHOP_VIP_FREETRIAL_BILLED_MONTHLY2")}";
        // ModalVipPlan fills this ticket once, in its Init, so no later refresh would bind the
        // listener again; hence it isn't one-shot.
        SetSide(bInUse, lineupData?.IsPurchase ?? false, onClick, isOneShot: false);
    }
}
