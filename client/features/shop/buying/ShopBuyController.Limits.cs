namespace KITRA.Shop;

using KITRA.App;
using KITRA.Network.Response;
using VemraUtil.Scene;
using ShopDialogs = KITRA.Shop.Modal.Manager;
using ShopRecord = KITRA.Network.Response.Shop;

// The two checks before a purchase in yen: the monthly question about the player's age, and that age's limit.
public partial class ShopBuyController
{
    /// <summary>The age class without a limit; it is never asked again.</summary>
    public const int AdultAgeId = 3;

    public static MasterAge.List? FindAge(int? ageId) =>
        ResponseCache.MetaGetData?.master_age.list?.FirstOrDefault(row => row.age_id == ageId);

    /// <summary>Both checks in turn. The result is whether the purchase may go on; what costs nothing passes any limit.</summary>
    static IEnumerator SpendingChecks(int yen, Action<bool> endAct)
    {
        if (!SpendingMode.IsOn)
            endAct(true);
        else if (yen == 0)
            yield return AskServer(yen, endAct);
        else
        {
            var isConfirmed = false;
            yield return ShopMonthFirstCheckProc(() => isConfirmed = true);
            if (isConfirmed)
                yield return ShopAgeCheckProc(yen, endAct);
        }
    }

    static IEnumerator ShopMonthFirstCheckProc(Action endAct)
    {
        if (ResponseCache.ShopGetList?.shop is not { } shop || !IsAgeDue(shop))
        {
            endAct();
            yield break;
        }
        shop.pay_sum = 0;
        var dialog = ShopDialogs.GetModalAgeConfirmation();
        dialog?.Init(endAct, null);
        yield return Read(dialog);
    }

    static bool IsAgeDue(ShopRecord shop) =>
        shop.age_id != AdultAgeId
        && (shop.age_update == "" || shop.AgeUpdate.ToString("yyyyMM") != GameTimer.Now.ToString("yyyyMM"));

    static IEnumerator ShopAgeCheckProc(int yen, Action<bool> endAct)
    {
        if (ResponseCache.ShopGetList?.shop is not { } shop || FindAge(shop.age_id) is not { } age)
            yield break;
        if (age.limited_pay != 0 && age.limited_pay < yen + shop.pay_sum)
        {
            yield return TellLimit();
            endAct(false);
        }
        else
            yield return AskServer(yen, endAct);
    }

    static IEnumerator AskServer(int yen, Action<bool> endAct)
    {
        AppStatus? refusal = null;
        yield return ApiManager.ShopCheck(yen, status => refusal = status);
        if (refusal == AppStatus.OverPay)
            yield return TellLimit();
        else if (refusal == AppStatus.ShopRefresh)
            yield return RefuseEnded();
        endAct(refusal == null);
    }

    static Wait TellLimit()
    {
        var dialog = ShopDialogs.GetModalAgeError();
        dialog?.Init(null, false);
        return Read(dialog);
    }
}
