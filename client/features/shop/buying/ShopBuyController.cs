namespace KITRA.Shop;

using System.Collections;
using Engine;
using global::Common.Modal;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.Shop.Modal;
using KITRA.Util.Purchasing;
using VemraUtil.Scene;
using Hub = KITRA.Util.Ad.Event.Manager;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;
using SceneShop = KITRA.SceneShop.SceneShop;
using ShopDialogs = KITRA.Shop.Modal.Manager;

/// <summary>The road of every real-money purchase. Its routines run on the scene loader and outlive the screen.</summary>
public sealed partial class ShopBuyController : Singleton<ShopBuyController>
{
    /// <summary>Lineups that the month's limit holds back and of which the player was told on a visit to the shop.</summary>
    static readonly HashSet<int> toldHeld = [];

    /// <summary>The next account is told of its own held purchases.</summary>
    public static void Reset() => toldHeld.Clear();

    public static IEnumerator BuyLineup(MasterLineup master, Action<bool>? onPurchaseFinished) =>
        BuyProc(ShopDialogs.GetModalGetSet(), master, onPurchaseFinished);

    /// <summary>Buys in the store and shows the result; the dialog is gone at the end.</summary>
    public static IEnumerator BuyProc(ModalGetSet? receipt, MasterLineup lineupMaster, Action<bool>? onPurchaseFinished)
    {
        if (!receipt.Exists())
            yield break;
        using var series = new DialogSeries();
        SetHeaderAutoUpdate(false);
        ShopBuy.ResponseData? answer = null;
        yield return Purchasing(lineupMaster.lineup_id, result => answer = result);
        onPurchaseFinished?.Invoke(PurchaseManager.IsDelivered(answer));

        if (answer != null && answer.api_status.Is(AppStatus.Success))
        {
            SaleDataManager.NoticeEventLimitedSale(lineupMaster.lineup_id);
            // The list comes first, so that the result is never shown under the loading overlay.
            yield return PurchaseInitializer.InitAndWait(null, true);
            receipt.Init(lineupMaster);
            yield return receipt.WaitForAnswer();
        }
        else if (answer != null)
            TellIfHeld(answer.api_status);
        SceneShop.OnUpdateImportantVisibleByShopScene?.Invoke();
        yield return receipt.Finish(true);
        SetHeaderAutoUpdate(true);
    }

    /// <summary>Says when the goods come if the store took the payment but the server did not hand them over.</summary>
    public static void TellIfHeld(ApiResponseBase.ApiStatus status)
    {
        if ((AppStatus)status.api_status is AppStatus.Success or AppStatus.InterruptShop or AppStatus.InterruptSubscription)
            return;
        if (status.Is(AppStatus.OverPay))
            OpenHeldByLimit();
        else
            ShopTexts.OpenMessage("SHOP_DEFERRD_TITLE", "SHOP_DEFERRD_OK_BUTTON", size: global::KITRA.Modal.Size.M);
    }

    static UIBase? OpenHeldByLimit() => ShopTexts.OpenMessage("SHOP_HELD_BY_LIMIT_TEXT", "SHOP_PENDING_BUTTON");

    static Wait Read(UIBase? dialog) => Wait.While(() => dialog.Exists());

    /// <summary>While it is off the header's counters keep their numbers; afterwards they count to the new ones.</summary>
    public static void SetHeaderAutoUpdate(bool bAutoUpdate)
    {
        Virtual.IsAutoUpdate = bAutoUpdate;
        Billing.IsAutoUpdate = bAutoUpdate;
        AP.IsAutoUpdate = bAutoUpdate;
        ChangeItem.IsAutoUpdate = bAutoUpdate;
    }

    static IEnumerator Purchasing(int lineupId, Action<ShopBuy.ResponseData?> onFinished)
    {
        ShopBuy.ResponseData? resent = null;
        yield return CloseTransactions(false, null, true, result =>
            resent = result.LineupId == lineupId ? result.Answer : resent
        );
        // It was paid before and has arrived just now; paying again could even buy past its limit.
        if (PurchaseManager.IsDelivered(resent))
        {
            onFinished(resent);
            yield break;
        }
        if (PurchaseManager.IsPending(lineupId))
        {
            yield return Read(ShopTexts.OpenMessage("SHOP_PENDING_TEXT", "SHOP_PENDING_BUTTON"));
            onFinished(null);
            yield break;
        }
        LoadingManager.SetSimpleLoading(true);
        var result = new PaymentResult<ShopBuy.ResponseData>();
        if (PurchaseManager.StartPurchase(lineupId, result.Set))
            yield return result;
        LoadingManager.SetSimpleLoading(false);
        onFinished(result.Answer);
    }

    /// <summary>Resends what was paid in the store but never reached the server. The result is whether there was any.</summary>
    public static IEnumerator CloseTransactions(bool bShowGetModal, Action<bool>? onClosedTransaction, bool isSimpleLoading) =>
        CloseTransactions(bShowGetModal, onClosedTransaction, isSimpleLoading, null);

    static IEnumerator CloseTransactions(
        bool bShowGetModal,
        Action<bool>? onClosedTransaction,
        bool isSimpleLoading,
        Action<PaymentResult<ShopBuy.ResponseData>>? onResent
    )
    {
        if (!PurchaseManager.IsInitialized)
            yield break;
        var isResent = false;
        for (var left = PurchaseManager.PendingProducts.Count; left > 0; left--)
        {
            var result = new PaymentResult<ShopBuy.ResponseData>();
            if (!PurchaseManager.CloseTransaction(result.Set))
                continue;
            isResent = true;
            yield return WaitForResend(result, isSimpleLoading);
            onResent?.Invoke(result);
            if (result.Answer?.api_status is not { } status)
                continue;
            if (!status.Is(AppStatus.Success))
            {
                LogResend((AppStatus)status.api_status, result.LineupId);
                if (bShowGetModal && status.Is(AppStatus.OverPay) && toldHeld.Add(result.LineupId))
                    using (new Hold(Off.Loading))
                        yield return Read(OpenHeldByLimit());
            }
            else if (bShowGetModal && Utility.FindMaster(result.LineupId) is { } master)
                yield return ShowResent(master);
        }
        for (var left = PurchaseManager.PendingSubscriptionProducts.Count; left > 0; left--)
        {
            var result = new PaymentResult<ShopSubscriptionBuy.ResponseData>();
            if (!PurchaseManager.CloseTransactionSubscription(result.Set))
                continue;
            isResent = true;
            yield return WaitForResend(result, isSimpleLoading);
        }
        onClosedTransaction?.Invoke(isResent);
    }

    static IEnumerator WaitForResend(IOperation result, bool isSimpleLoading)
    {
        if (isSimpleLoading)
            LoadingManager.SetSimpleLoading(true);
        yield return result;
        if (isSimpleLoading)
            LoadingManager.SetSimpleLoading(false);
    }

    static void LogResend(AppStatus status, int lineupId)
    {
        var text = status switch
        {
            AppStatus.Ignore => "トランザクション再送時のエラーです. api_status",
            AppStatus.InterruptShop => "反映済みのトランザクションを消費しました. api_status",
            _ => "shop/buy 不明なステータス status",
        };
        Hub.CrashlyticsReport(
            new InvalidOperationException($"[ShopBuyController::CloseTransactions] {text}={(int)status} lineupId={lineupId}")
        );
    }

    static IEnumerator ShowResent(MasterLineup master)
    {
        if (ShopDialogs.GetModalGetSet() is not { } dialog)
            yield break;
        dialog.Init(master);
        using (new Hold(Off.Loading))
            yield return dialog.WaitForAnswer();
        yield return dialog.Finish(true);
    }
}

/// <summary>Receives the store wrapper's callback; a routine can wait on it.</summary>
sealed class PaymentResult<T> : IOperation
    where T : class
{
    public bool IsFinished { get; private set; }
    public int LineupId { get; private set; }
    public T? Answer { get; private set; }

    public void Set(int lineupId, T? answer)
    {
        LineupId = lineupId;
        Answer = answer;
        IsFinished = true;
    }
}
