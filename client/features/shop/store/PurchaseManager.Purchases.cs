namespace KITRA.Util.Purchasing;

using Engine;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Shop;
using Hub = KITRA.Util.Ad.Event.Manager;

// A transaction stays open in the store until the server has taken it, so one that is cut short comes again.
public sealed partial class PurchaseManager
{
    /// <summary>The lineup id that a callback gets when the purchase ended without a server call.</summary>
    const int NoLineup = -1;

    readonly List<StoreProduct> m_vPurchasingList = [],
        m_vPendingList = [],
        m_vPendingSubscriptionList = [];
    bool m_bPurchasing;
    ModalCommon? m_deferrdModal;
    Action<int, ShopBuy.ResponseData?>? m_sOnPaymentResult;
    Action<int, ShopSubscriptionBuy.ResponseData?>? m_sOnSubscriptionPaymentResult;

    /// <summary>Paid in the store, but not yet reported to the server.</summary>
    public static IReadOnlyList<StoreProduct> PendingProducts => Instance.m_vPendingList;
    public static IReadOnlyList<StoreProduct> PendingSubscriptionProducts => Instance.m_vPendingSubscriptionList;

    /// <summary>Something is paid for that the server has not handed over.</summary>
    public static bool HasPending => PendingProducts.Count + PendingSubscriptionProducts.Count > 0;

    /// <summary>False if it did not start; otherwise the callback runs once.</summary>
    public static bool StartPurchase(int lineup_id, Action<int, ShopBuy.ResponseData?> onPaymentResult) =>
        IsInitialized && Instance.Purchasing(lineup_id, onPaymentResult);

    /// <inheritdoc cref="StartPurchase"/>
    public static bool StartSubscriptionPurchase(int lineup_id, Action<int, ShopSubscriptionBuy.ResponseData?> onPaymentResult) =>
        IsInitialized && Instance.PurchasingSubscription(lineup_id, onPaymentResult);

    /// <summary>Resends the first pending one-time transaction; false if none was started.</summary>
    public static bool CloseTransaction(Action<int, ShopBuy.ResponseData?> onPaymentResult)
    {
        if (Instance.NextToResend(PendingProducts) is not { } product)
            return false;
        Instance.m_sOnPaymentResult = onPaymentResult;
        Instance.StartRoutine(Instance.Send2Server(product, true));
        return true;
    }

    /// <summary>Resends the first pending subscription; false if none was started.</summary>
    public static bool CloseTransactionSubscription(Action<int, ShopSubscriptionBuy.ResponseData?> onPaymentResult)
    {
        if (Instance.NextToResend(PendingSubscriptionProducts) is not { } product)
            return false;
        Instance.m_sOnSubscriptionPaymentResult = onPaymentResult;
        Instance.StartRoutine(Instance.Send2Server(product, true));
        return true;
    }

    /// <summary>Whether an earlier purchase of the lineup has not ended yet.</summary>
    public static bool IsPending(int lineupId)
    {
        var productId = Array.Find(Instance.m_asLineup, lineup => lineup.id == lineupId)?.product_id;
        var open = PendingProducts.Concat(Instance.m_vPurchasingList).FirstOrDefault(product => product.Id == productId);
        if (open != null)
            Hub.CrashlyticsLog($"[PurchaseManager.IsPending] product_id={open.Id}, availableToPurchase={open.IsAvailable}");
        return open != null;
    }

    StoreProduct? NextToResend(IReadOnlyList<StoreProduct> pending)
    {
        var product = m_bInit && !m_bPurchasing ? pending.FirstOrDefault() : null;
        Hub.CrashlyticsLog(
            $"[PurchaseManager.SendPendingProduct] product_id={product?.Id} m_bInit={m_bInit} m_bPurchasing={m_bPurchasing}"
        );
        return product;
    }

    bool Purchasing(int lineup_id, Action<int, ShopBuy.ResponseData?> onPaymentResult)
    {
        if (FindProduct(lineup_id, nameof(Purchasing)) is not { } product)
            return false;
        if (product.Kind == ProductKind.Subscription)
        {
            LogFailure($"[PurchaseManager.Purchasing] product is subscription. product_id={product.Id}");
            return false;
        }
        m_sOnPaymentResult = onPaymentResult;
        Initiate(product);
        return true;
    }

    bool PurchasingSubscription(int lineup_id, Action<int, ShopSubscriptionBuy.ResponseData?> onPaymentResult)
    {
        if (FindProduct(lineup_id, nameof(PurchasingSubscription)) is not { } product)
            return false;
        m_sOnPaymentResult = null;
        m_sOnSubscriptionPaymentResult = onPaymentResult;
        Initiate(product);
        return true;
    }

    StoreProduct? FindProduct(int lineup_id, string caller)
    {
        if (Array.Find(m_asLineup, lineup => lineup.id == lineup_id) is not { } found)
            LogFailure($"[PurchaseManager.{caller}] Non-existing LineupId. lineup_id={lineup_id}");
        else if (m_dProductList.TryGetValue(found.product_id, out var product))
            return product;
        else
            LogFailure(
                $"[PurchaseManager.{caller}] product_id is {(found.IsProduct() ? "invalid" : "empty")}. product_id={found.product_id}"
            );
        return null;
    }

    void Initiate(StoreProduct product)
    {
        m_vPurchasingList.Add(product);
        m_bPurchasing = true;
        SetLoading(true);
        Platform.Store.Buy(product);
    }

    void IStoreListener.OnPurchased(StoreProduct product) => ProcessPurchase(product);

    void ProcessPurchase(StoreProduct product)
    {
        if (m_vPurchasingList.Contains(product))
        {
            StartRoutine(Send2Server(product, false));
            return;
        }
        PendingListOf(product).Add(product);
        Hub.CrashlyticsLog($"[PurchaseManager.ProcessPurchase] add pending product_id={product.Id}");
    }

    public void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason, string message)
    {
        m_vPurchasingList.Remove(product);
        EndWithoutAnswer();
        if (reason == PurchaseFailure.UserCancelled)
        {
            ShopTexts.OpenMessage("SHOP_MODAL_PURCHASING_RESULT_CANCEL", "SHOP_MODAL_PURCHASING_RESULT_OK");
            return;
        }
        Hub.CrashlyticsReport(
            new InvalidOperationException(
                $"[PurchaseManager.OnPurchaseFailed] productID: {product.Id} message: {message} failureReason: {reason}"
            )
        );
        if (reason == PurchaseFailure.DuplicateTransaction)
            ModalManager.Open1Button(
                Size.L,
                LocalizeManager.Get("DUPLICATE_TRANSACTION_TITLE"),
                LocalizeManager.Get("DUPLICATE_TRANSACTION_TEXT"),
                LocalizeManager.Get("DUPLICATE_TRANSACTION_BUTTON"),
                null
            );
        else
            ModalManager.Open1Button(
                Size.S,
                "",
                LocalizeManager.Get("SHOP_MODAL_PURCHASING_RESULT_ERROR") + (message == "" ? "" : $"\n({message})"),
                LocalizeManager.Get("SHOP_MODAL_PURCHASING_RESULT_OK"),
                null
            );
    }

    /// <summary>The player pays later. The flow ends now; the purchase comes as a pending one at the next set-up.</summary>
    public void OnDeferred(StoreProduct product)
    {
        Hub.CrashlyticsLog($"[PurchaseManager.OnDeferredPurchase] deferr detected. product_id={product.Id}");
        EndWithoutAnswer();
        m_deferrdModal = ShopTexts.OpenMessage(
            "SHOP_DEFERRD_TITLE",
            "SHOP_DEFERRD_OK_BUTTON",
            () => m_deferrdModal = null,
            Size.M
        );
    }

    void EndWithoutAnswer()
    {
        m_bPurchasing = false;
        SetLoading(false);
        Answer(ref m_sOnPaymentResult, NoLineup, null);
        Answer(ref m_sOnSubscriptionPaymentResult, NoLineup, null);
    }

    static void Answer<T>(ref Action<int, T?>? slot, int lineupId, T? answer)
        where T : class
    {
        var callback = slot;
        slot = null;
        callback?.Invoke(lineupId, answer);
    }

    List<StoreProduct> PendingListOf(StoreProduct product) =>
        product.Kind == ProductKind.Subscription ? m_vPendingSubscriptionList : m_vPendingList;

    /// <summary>The store tells its open transactions again at each set-up.</summary>
    void ForgetPurchases()
    {
        m_vPurchasingList.Clear();
        m_vPendingList.Clear();
        m_vPendingSubscriptionList.Clear();
        m_bPurchasing = false;
        Answer(ref m_sOnPaymentResult, NoLineup, null);
        Answer(ref m_sOnSubscriptionPaymentResult, NoLineup, null);
    }
}
