namespace KITRA.Shop;

using System.Collections;
using Engine;
using KITRA.App;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.Shop.Modal;
using KITRA.Util.Purchasing;
using VemraUtil.Scene;
using ShopDialogs = KITRA.Shop.Modal.Manager;
using ShopRecord = KITRA.Network.Response.Shop;

// The two checks before a purchase in yen: the monthly question about the player's age, and that age's limit.
public sealed partial class ShopBuyController
{
    /// <summary>The age class without a limit; it is never asked again.</summary>
    public const int AdultAgeId = 3;

    public static MasterAge.List? FindAge(int? ageId) =>
        ResponseCache.MetaGetData?.master_age.list?.FirstOrDefault(row => row.age_id == ageId);

    /// <summary>Both checks in turn. The result is whether the purchase may go on.</summary>
    public static IEnumerator SpendingChecks(
        string product_id,
        Action<bool> endAct,
        Node? confirmationTemplate = null,
        Node? errorTemplate = null
    )
    {
        var isConfirmed = false;
        yield return ShopMonthFirstCheckProc(() => isConfirmed = true, null, confirmationTemplate);
        if (isConfirmed)
            yield return ShopAgeCheckProc(product_id, endAct, errorTemplate);
        else
            endAct(false);
    }

    public static void ShopMonthFirstCheck(Action? endAct, Action? cancelAct) =>
        SceneManager.StartCoroutineByInstance(ShopMonthFirstCheckProc(endAct, cancelAct));

    public static IEnumerator ShopMonthFirstCheckProc(Action? endAct, Action? cancelAct, Node? template = null)
    {
        if (!SpendingMode.IsOn || ResponseCache.ShopGetList?.shop is not { } shop || !IsAgeDue(shop))
        {
            endAct?.Invoke();
            yield break;
        }
        shop.pay_sum = 0;
        var isChosen = false;
        var dialog = ShopDialogs.Create<ModalAgeConfirmation>(template) ?? ShopDialogs.GetModalAgeConfirmation();
        dialog?.Init(() => isChosen = true, null);
        yield return Wait.While(() => dialog.Exists());
        (isChosen ? endAct : cancelAct)?.Invoke();
    }

    static bool IsAgeDue(ShopRecord shop) =>
        shop.age_id != AdultAgeId
        && (shop.age_update == "" || shop.AgeUpdate.ToString("yyyyMM") != GameTimer.Now.ToString("yyyyMM"));

    public static void ShopAgeCheck(string product_id, Action<bool>? endAct, Node? template = null) =>
        SceneManager.StartCoroutineByInstance(ShopAgeCheckProc(product_id, endAct, template));

    public static IEnumerator ShopAgeCheckProc(string product_id, Action<bool>? endAct, Node? template = null)
    {
        if (!SpendingMode.IsOn)
        {
            endAct?.Invoke(true);
            yield break;
        }
        if (ResponseCache.ShopGetList?.shop is not { } shop || FindAge(shop.age_id) is not { } age)
        {
            endAct?.Invoke(false);
            yield break;
        }
        var yen = (int)(PurchaseManager.GetProduct(product_id)?.Price ?? 0);
        var isOver = age.limited_pay != 0 && age.limited_pay < yen + shop.pay_sum;
        if (!isOver)
            yield return ApiManager.ShopCheck(yen, () => isOver = true);
        if (isOver)
            yield return ShowLimitError(template);
        endAct?.Invoke(!isOver);
    }

    static IEnumerator ShowLimitError(Node? template)
    {
        var dialog = ShopDialogs.Create<ModalAgeError>(template) ?? ShopDialogs.GetModalAgeError();
        dialog?.Init(null, false);
        yield return Wait.While(() => dialog.Exists());
    }
}
