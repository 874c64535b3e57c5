namespace KITRA.Shop.Vip;

using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Util.Purchasing;
using DialogButton = KITRA.Modal.Button;

/// <summary>The VIP ticket. One side sells the plan; the other shows that it runs, and until when.</summary>
public abstract class VipTicketUI : UIBase
{
    public DialogButton? buttonJoin;

    /// <summary>Leads to the store's subscriptions, while the plan runs.</summary>
    public DialogButton? buttonCancel;
    public Text? textTitle,
        textCancel,
        textOn,
        textDate;
    public Node? onObj,
        offObj;

    /// <summary>Turns the ticket over when the player has joined.</summary>
    public ClipPlayer? animObj;
    bool? wasInUse;

    public void SetCancelAction(Action action)
    {
        SetActive(buttonCancel, !UserManager.IsSubscriptionStateCancel());
        buttonCancel?.Init(LocalizeManager.Get("SHOP_VIP_CANCEL_BUTTON"), action);
    }

    protected void SetSide(bool bInUse, bool bIsPurchase, Action? onClick, bool isOneShot = true)
    {
        SetActive(onObj, bInUse);
        SetActive(offObj, !bInUse);
        buttonJoin?.SetButtonListener(onClick, isOneShot);
        SetButtonInteractable(buttonJoin?.button, bIsPurchase);
        if (wasInUse == false && bInUse)
            animObj?.Play();
        wasInUse = bInUse;
    }

    /// <summary>The day on which a running plan renews or ends, on the device's calendar.</summary>
    protected static DateTime? Expiry(bool isRunning) =>
        isRunning && UserManager.IsVipUser() && UserManager.TryGetVipExpiresDateTime(out var expiry)
            ? expiry.ToLocalTime()
            : null;

    protected static string DateText(string key, DateTime date, string plan = "") =>
        LocalizeManager.Format(key, date.Year, date.Month, date.Day, plan);

    /// <summary>The store's price, or a share of it; empty without a product.</summary>
    protected static string PriceText(ShopDataManager.LineupData? lineupData, int parts = 1)
    {
        if (lineupData?.Data is not { } lineup || PurchaseManager.GetProduct(lineup.product_id) is not { } product)
            return "";
        var price = product.Price / parts;
        return Utility.CurrencyUnit(product) + (PurchaseManager.IsYen(product) ? price.ToString("#,0") : price.ToString());
    }

    /// <summary>A plan's name; Japanese adds the word for "plan".</summary>
    protected static string PlanTitle(string key) =>
        LocalizeManager.Get(key) + (SaveData.Language == LanguageId.Japanese ? LocalizeManager.Get("SHOP_VIP_COURSE") : "");
}

/// <summary>The ticket of the monthly plan.</summary>
public sealed class VipCourseUI : VipTicketUI
{
    public Text? textPrice;

    public void InitByMonthly(ShopDataManager.LineupData? lineupData, bool bInUse, bool bIsPurchase, Action? onClick)
    {
        SetText(textTitle, PlanTitle("SHOP_VIP_MONTHLYCOURSE_TITLE"));
        SetText(textCancel, LocalizeManager.Get("SHOP_VIP_MONTHLYCOUSE_CANCEL"));
        SetText(textOn, LocalizeManager.Get("SHOP_VIP_MONTHLYCOURSE_BATCH"));
        var price = PriceText(lineupData);
        SetText(
            textPrice,
            price == "" ? "" : $"{price}<size=22> {LocalizeManager.Get("SHOP_VIP_FREETRIAL_BILLED_MONTHLY2")}</size>"
        );
        var caption = LocalizeManager.Get(
            UserManager.IsSubscriptionStateCancel() ? "SHOP_VIP_MONTHLYCOURSE_END" : "SHOP_VIP_MONTHLYCOURSE_UPDATE"
        );
        SetText(textDate, Expiry(bInUse) is { } date ? $"{caption} {DateText("SHOP_VIP_MONTHLYCOURSE_DATE", date)}" : "");
        SetSide(bInUse, bIsPurchase, onClick);
    }
}

/// <summary>The ticket of the free trial, which buys the monthly plan.</summary>
public sealed class VipFreeTrialUI : VipTicketUI
{
    public Text? textOff,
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
        SetText(textTitle, LocalizeManager.Get("SHOP_VIP_FREETRIAL_TITLE"));
        SetText(textFirstTime1, LocalizeManager.Get("SHOP_VIP_FREETRIAL_BATCH"));
        SetText(textOff, LocalizeManager.Get("SHOP_VIP_FREETRIAL_NON_USE"));
        SetText(textOn, LocalizeManager.Get("SHOP_VIP_FREETRIAL_IN_USE"));
        SetText(textCancel, LocalizeManager.Get("SHOP_VIP_ENABLE_CANCEL_ANDROID"));
        SetText(textTrial01, LocalizeManager.Format("SHOP_VIP_FREETRIAL_BILLED_MONTHLY", price));
        SetText(
            textEndInfo,
            $"{LocalizeManager.Format("SHOP_VIP_FREETRIAL_END_INFO", price)}\n{LocalizeManager.Get("SHOP_VIP_FREETRIAL_CANCELANYTIME_MONTHLY")}"
        );
        var dateKey = UserManager.IsSubscriptionStateCancel() ? "SHOP_VIP_FREETRIAL_END" : "SHOP_VIP_FREETRIAL_UPDATE";
        SetText(
            textDate,
            Expiry(bInUseMonthly) is { } date
                ? DateText(dateKey, date, LocalizeManager.Get("SHOP_VIP_FREETRIAL_UPDATE_MONTHLY"))
                : ""
        );
        SetActive(textEndInfo, !UserManager.IsSubscriptionStateCancel());
        SetActive(textFirstTime1, !bInFreeTrial);
        SetActive(textCancel, !bInFreeTrial);
        SetSide(bInFreeTrial, bIsPurchase, onClick);
    }

    // The terms of the trial stand in the page's notes, outside the ticket.
    protected override void OnEnable() => SetActive(textEndInfo, true);

    protected override void OnDisable() => SetActive(textEndInfo, false);
}

/// <summary>The ticket in the plan dialog.</summary>
public sealed class VipPlanUI : VipTicketUI
{
    const int WeeksPerMonth = 4;

    public Text? textPrice,
        textWeek;

    public void InitByMonthly(ShopDataManager.LineupData? lineupData, bool bInUse, Action onClick)
    {
        Init("SHOP_VIP_MONTHLYCOURSE_TITLE", "SHOP_VIP_MONTHLYCOURSE_UPDATE", lineupData, bInUse, onClick);
        SetText(textWeek, LocalizeManager.Format("SHOP_VIP_MONTHLYCOURSE_WEEKPRICE", PriceText(lineupData, WeeksPerMonth)));
    }

    public void InitByWeekly(ShopDataManager.LineupData? lineupData, bool bInUse, Action onClick) =>
        Init("SHOP_VIP_WEEKLYCOURSE_TITLE", "SHOP_VIP_WEEKLYCOURSE_UPDATE", lineupData, bInUse, onClick);

    void Init(string titleKey, string renewalKey, ShopDataManager.LineupData? lineupData, bool bInUse, Action onClick)
    {
        SetText(textTitle, PlanTitle(titleKey));
        SetText(textOn, LocalizeManager.Get("SHOP_VIP_MONTHLYCOURSE_BATCH"));
        SetText(textPrice, PriceText(lineupData));
        SetText(
            textDate,
            Expiry(bInUse && !UserManager.IsOverVipExpiredDateTime()) is { } date ? DateText(renewalKey, date) : ""
        );
        SetSide(bInUse, lineupData?.IsPurchase ?? false, onClick, isOneShot: false);
    }
}
