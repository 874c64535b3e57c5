namespace KITRA.Util.Purchasing;

using KITRA.Modal;
using KITRA.Shop;
using Hub = KITRA.Util.Ad.Event.Manager;

// A transaction stays open in the store until the server has taken it, so one that is cut short comes again.
public sealed partial class PurchaseManager
{
    readonly List<StoreProduct> m_vPurchasingList = [],
        m_vPendingList = [];

    /// <summary>The one that somebody waits for.</summary>
    Payment? m_sPayment;
    ModalCommon? m_deferrdModal;

    /// <summary>Paid in the store, but not yet taken by the server.</summary>
    public static IReadOnlyList<StoreProduct> PendingProducts => Instance.m_vPendingList;

    /// <summary>Buys in the store; null if that could not start.</summary>
    public static Payment? StartPurchase(int lineup_id) => IsInitialized ? Instance.Purchasing(lineup_id) : null;

    /// <summary>Shows the server the first pending receipt again; null if there is none.</summary>
    public static Payment? CloseTransaction() => IsInitialized ? Instance.SendPendingProduct() : null;

    /// <summary>Whether an earlier purchase of the lineup has not ended yet.</summary>
    public static bool IsPending(int lineupId)
    {
        var productId = Array.Find(Instance.m_asLineup, lineup => lineup.id == lineupId)?.product_id;
        var open = PendingProducts.Concat(Instance.m_vPurchasingList).FirstOrDefault(product => product.Id == productId);
        if (open != null)
            Hub.CrashlyticsLog($"[PurchaseManager.IsPending] product_id={open.Id}, availableToPurchase={open.IsAvailable}");
        return open != null;
    }

    Payment? Purchasing(int lineup_id)
    {
        if (m_sPayment != null || FindProduct(lineup_id) is not { } product)
            return null;
        var payment = m_sPayment = new(product, lineup_id);
        m_vPurchasingList.Add(product);
        SetLoading(true);
        Platform.Store.Buy(product);
        return payment;
    }

    Payment? SendPendingProduct()
    {
        if (m_sPayment != null || m_vPendingList is not [var product, ..])
            return null;
        Hub.CrashlyticsLog($"[PurchaseManager.SendPendingProduct] product_id={product.Id}");
        var payment = m_sPayment = new(product, Array.Find(m_asLineup, lineup => lineup.product_id == product.Id)?.id ?? 0);
        StartRoutine(Send2Server(payment, true));
        return payment;
    }

    StoreProduct? FindProduct(int lineup_id)
    {
        if (Array.Find(m_asLineup, lineup => lineup.id == lineup_id) is not { } found)
            LogFailure($"[PurchaseManager.Purchasing] Non-existing LineupId. lineup_id={lineup_id}");
        else if (m_dProductList.TryGetValue(found.product_id, out var product))
            return product;
        else
            LogFailure(
                $"[PurchaseManager.Purchasing] product_id is {(found.IsProduct() ? "invalid" : "empty")}. product_id={found.product_id}"
            );
        return null;
    }

    void IStoreListener.OnPurchased(StoreProduct product) => ProcessPurchase(product);

    void ProcessPurchase(StoreProduct product)
    {
        if (m_sPayment?.Product == product)
        {
            StartRoutine(Send2Server(m_sPayment, false));
            return;
        }
        m_vPendingList.Add(product);
        Hub.CrashlyticsLog($"[PurchaseManager.ProcessPurchase] add pending product_id={product.Id}");
    }

    public void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason, string message)
    {
        m_vPurchasingList.Remove(product);
        EndWithoutAnswer(PurchaseOutcome.Refused);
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
        EndWithoutAnswer(PurchaseOutcome.Held);
        m_deferrdModal = ShopTexts.OpenMessage(
            "SHOP_DEFERRD_TITLE",
            "SHOP_DEFERRD_OK_BUTTON",
            () => m_deferrdModal = null,
            Size.M
        );
    }

    void EndWithoutAnswer(PurchaseOutcome outcome)
    {
        SetLoading(false);
        var payment = m_sPayment;
        m_sPayment = null;
        payment?.End(outcome);
    }

    /// <summary>The store tells its open transactions again at each set-up.</summary>
    void ForgetPurchases()
    {
        m_vPurchasingList.Clear();
        m_vPendingList.Clear();
        var payment = m_sPayment;
        m_sPayment = null;
        payment?.End(PurchaseOutcome.Refused);
    }
}
